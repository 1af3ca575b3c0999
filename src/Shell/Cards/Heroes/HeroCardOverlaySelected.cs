using Vantorial.Engine;

namespace QV;

/// <summary>Marks a selected card and shows the position in the selection.</summary>
public sealed class HeroCardOverlaySelected : PoolableObject
{
    [Set] public required Label Text { get; init; }
}
