using Vantorial.Engine;

namespace QV;

/// <summary>A card as large as its place. It is made once and filled anew with every setup.</summary>
public abstract class AssetLoadedCard<T> : AssetLoadedElement where T : ItemCard
{
    protected T? Card { get; private set; }

    public override void Setup(Component source)
    {
        if (!Card.IsAlive())
        {
            Card = ChromeManager.Instance.Cards.MakeCard<T>();
            Card.Object.SetParent(Object);
            Card.Object.Active = true;
            var rect = Card.Object.Rect;
            (rect.AnchorMin, rect.AnchorMax, rect.OffsetMin, rect.OffsetMax) = (default, new(1, 1), default, default);
        }
        Fill(Card);
    }

    protected abstract void Fill(T card);
}

public sealed class AssetLoadedHeroCard : AssetLoadedCard<HeroCard>
{
    [Set] public int Level { get; set; }
    [Set] public int AwakeningLevel { get; set; }
    [Set] public required string HeroId { get; set; }

    protected override void Fill(HeroCard card) =>
        card.Setup(Profile.Hero.TempHero(ConfigManager.Data, HeroId, xp: 0, Level, AwakeningLevel, skin: null), card, showScrim: false, showSkin: true);
}

public sealed class AssetLoadedGiftCard : AssetLoadedCard<GiftCard>
{
    [Set] public required string GiftId { get; set; }
    [Set] public int Amount { get; set; }

    protected override void Fill(GiftCard card) => card.Setup(ConfigManager.Data.Gifts.Need(GiftId), card, Amount, isReceived: false, showScrim: false);
}

public sealed class AssetLoadedCatalystCard : AssetLoadedCard<CatalystCard>
{
    [Set] public required string CatalystId { get; set; }
    [Set] public int Amount { get; set; }

    /// <summary>0 where nothing is asked for.</summary>
    [Set] public int RequiredAmount { get; set; }

    protected override void Fill(CatalystCard card) => card.Setup(ConfigManager.Data.Catalysts.Need(CatalystId), card, Amount, RequiredAmount, showScrim: false);
}

public sealed class AssetLoadedCurrencyCard : AssetLoadedCard<CurrencyCard>
{
    [Set] public required string CurrencyId { get; set; }
    [Set] public int Amount { get; set; }

    protected override void Fill(CurrencyCard card) => card.Setup(ConfigManager.Data.Currencies.Need(CurrencyId), card, Amount, showScrim: false);
}
