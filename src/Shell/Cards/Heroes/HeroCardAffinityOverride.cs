using Vantorial.Engine;

namespace QV;

/// <summary>Has a picture for each element. Other affinities keep the picture of the template.</summary>
[Owned]
public sealed class HeroCardAffinityOverride : HeroCardOverride
{
    [Set] public required Picture FireTexture { get; init; }
    [Set] public required Picture EarthTexture { get; init; }
    [Set] public required Picture WaterTexture { get; init; }
    [Set] public required Picture LightTexture { get; init; }
    [Set] public required Picture DarkTexture { get; init; }
}
