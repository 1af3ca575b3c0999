using Vantorial.Engine;

namespace QV;

public sealed class AssetLoadedHeroCard : AssetLoadedCard<HeroCard>
{
    [Set] public int Level { get; set; }
    [Set] public int AwakeningLevel { get; set; }
    [Set] public required string HeroId { get; set; }
    [Set] public CardType CardType { get; set; }
    [Set] public HeroCard? HeroCard { get; set; }

    protected override HeroCard? Card
    {
        get => HeroCard;
        set => HeroCard = value;
    }

    protected override HeroCard Make(ChromeCardManager cards) => CardType == CardType.Large ? cards.MakeCard<HeroCard>() : cards.MakeMediumHeroCard();

    protected override void Fill(HeroCard card) =>
        card.Setup(Profile.Hero.TempHero(ConfigManager.Data, HeroId, xp: 0, Level, AwakeningLevel, skin: null), card, showScrim: false, showSkin: true);
}
