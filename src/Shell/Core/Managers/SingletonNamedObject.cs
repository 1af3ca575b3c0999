using Vantorial.Engine;

namespace QV;

/// <summary>A manager on a child object of its own, for managers that are looked up by name.</summary>
[ShippedOnly]
public abstract class SingletonNamedObject<T> : Component where T : SingletonNamedObject<T>, new()
{
    public static T Instance => SingletonManager.Get(static () =>
        SingletonManager.Instance.GetBelow<T>() ?? new SceneObject(typeof(T).Name, SingletonManager.Instance).Add<T>());

    public static void Instantiate() => _ = Instance;
}
