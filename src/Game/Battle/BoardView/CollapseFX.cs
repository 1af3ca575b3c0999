using Vantorial.Engine;

namespace QV;

/// <summary>What a collapse looks like; each gem type that a collapse can make has its own.</summary>
public sealed partial class CollapseFX : Component
{
    public void Play() { }
}
