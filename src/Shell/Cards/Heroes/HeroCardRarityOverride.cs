using Vantorial.Engine;

namespace QV;

[Owned]
public sealed class HeroCardRarityOverride : HeroCardOverride
{
    [Set] public required Picture Texture { get; init; }
}
