using Vantorial.Engine;

namespace QV;

/// <summary>
/// A manager with one instance per world, created on first use and kept until the world ends. Access it with
/// <c>ProfileManager.Instance</c>. Other threads may only access instances that exist already.
/// </summary>
[ShippedOnly]
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    public static T Instance => SingletonManager.Get(static () => SingletonManager.Instance.Add<T>());

    /// <summary>Creates the instance if needed. Start-up calls this to create managers in a defined order.</summary>
    public static void Instantiate() => _ = Instance;
}
