using Vantorial.Engine;

namespace QV;

/// <summary>Shows on a card that it is chosen, and as which one.</summary>
public sealed class HeroCardOverlaySelected : PoolableObject
{
    [Set] public required Label Text { get; init; }
}
