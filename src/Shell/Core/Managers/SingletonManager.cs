using System.Collections.Concurrent;
using Vantorial.Engine;

namespace QV;

/// <summary>Holds all managers on one object that scene changes don't destroy.</summary>
public sealed class SingletonManager
{
    private readonly ConcurrentDictionary<Type, Component> _managers = new();
    private SceneObject? _home;

    private static SingletonManager Current => World.Current.Service<SingletonManager>();

    public static SceneObject Instance => Current._home.Live() ?? (Current._home = new SceneObject("- Singletons"));

    /// <summary>A destroyed manager is replaced by a new one.</summary>
    internal static T Get<T>(Func<T> make) where T : Component
    {
        var managers = Current._managers;
        if (managers.TryGetValue(typeof(T), out var existing) && existing.IsAlive()) return (T)existing;
        var created = make();
        managers[typeof(T)] = created;
        return created;
    }
}
