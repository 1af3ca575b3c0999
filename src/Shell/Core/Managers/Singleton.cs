using System.Collections.Concurrent;
using Vantorial.Engine;

namespace QV;

/// <summary>The home of all managers: one object of the world that no change of scenes destroys.</summary>
public sealed class SingletonManager
{
    private readonly ConcurrentDictionary<Type, Component> _managers = new();
    private SceneObject? _home;

    private static SingletonManager Current => World.Current.Service<SingletonManager>();

    public static SceneObject Instance => Current._home.Live() ?? (Current._home = new SceneObject("- Singletons"));

    /// <summary>A manager that was destroyed counts as none: the next one starts afresh.</summary>
    internal static T Get<T>(Func<T> make) where T : Component
    {
        var managers = Current._managers;
        if (managers.TryGetValue(typeof(T), out var there) && there.IsAlive()) return (T)there;
        var made = make();
        managers[typeof(T)] = made;
        return made;
    }
}

/// <summary>
/// A manager: one in a world, made when first asked for, and there to the end. <c>ProfileManager.Instance</c> reaches it.
/// Other threads may ask for those that exist already.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    public static T Instance => SingletonManager.Get(static () => SingletonManager.Instance.Add<T>());

    /// <summary>Makes sure that it exists: start-up creates managers in an order that they rely on.</summary>
    public static void Instantiate() => _ = Instance;
}

/// <summary>A manager on a child object of its own, for those that are addressed by name.</summary>
public abstract class SingletonNamedObject<T> : Component where T : SingletonNamedObject<T>, new()
{
    public static T Instance => SingletonManager.Get(static () =>
        SingletonManager.Instance.GetBelow<T>() ?? new SceneObject(typeof(T).Name, SingletonManager.Instance).Add<T>());

    public static void Instantiate() => _ = Instance;
}
