using Vantorial.Engine;

namespace QV;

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
