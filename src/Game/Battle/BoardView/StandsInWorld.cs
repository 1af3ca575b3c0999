using Vantorial.Engine;

namespace QV;

/// <summary>Takes its object off the page on which a scene has it: cameras see nothing that lies on pages.</summary>
public sealed class StandsInWorld : Component
{
    protected override void OnCreated() => Object.SetParent(Object.Scene.Root);
}
