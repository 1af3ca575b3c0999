using Vantorial.Engine;

namespace QV;

/// <summary>Shows the relic's stars, which are its children.</summary>
public sealed class RelicCardRarity : RelicCardElement
{
    private CardRarity? _stars;

    [Set] public Picture? RegularRarityStarSprite { get; init; }
    [Set] public Picture? SuperRarityStarSprite { get; init; }

    /// <summary>Shown for stars that the relic can still get. Needs <see cref="RegularRarityStarSprite"/>.</summary>
    [Set] public Picture? MissingStarSprite { get; init; }

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor) =>
        (_stars ??= new(Object, RegularRarityStarSprite, SuperRarityStarSprite, MissingStarSprite))
            .UpdateWithRarity(relic?.ConfigRelic.RarityId ?? 0, scrimColor, relic?.ConfigRelic.SuperRarity ?? 0, relic?.ConfigRelic.MaxRarityId ?? 0);
}
