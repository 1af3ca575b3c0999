using Vantorial.Engine;

namespace QV;

/// <summary>Its children are the stars.</summary>
public sealed class RelicCardRarity : RelicCardElement
{
    private CardRarity? _stars;

    [Set] public Picture? RegularRarityStarSprite { get; init; }
    [Set] public Picture? SuperRarityStarSprite { get; init; }

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor) =>
        (_stars ??= new(Object, RegularRarityStarSprite, SuperRarityStarSprite)).UpdateWithRarity(relic?.ConfigRelic.RarityId ?? 0, scrimColor, relic?.ConfigRelic.SuperRarity ?? 0);
}
