using Vantorial.Engine;

namespace QV;

/// <summary>Moves its object from its page into the world, since cameras don't render pages.</summary>
public sealed class StandsInWorld : Component
{
    protected override void OnCreated() => Object.SetParent(Object.Scene.Root);
}
