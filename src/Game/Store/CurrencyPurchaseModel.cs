using QV.Config;

namespace QV;

/// <summary>Sells a currency that the player lacks for another one, above the current screen.</summary>
/// <param name="title">The name of the place that sells it.</param>
/// <param name="details">Why the player needs the currency. May be empty.</param>
public sealed class CurrencyPurchaseModel(CardOffer cardOffer, string title, string details) : SceneModel
{
    /// <summary>This offer, or the next one of its chain if it is sold out. Null if all are.</summary>
    public CardOffer? CardOffer =>
        ConfigManager.Data.CardOffers.GetValueOrDefault(cardOffer.CardOfferId)?.FirstValidStepUpCardOffer is { ProductType: LootItemType.Currency } offer
            ? offer : null;

    public string Details => details;

    public override Scene Scene => Scene.CurrencyPurchaseModal;
    public override bool IsModal => true;
    public override string Title => title;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;
    public override string AnalyticsDetails => cardOffer.CardOfferId;

    public static CurrencyPurchaseModel CreateModel(CardOffer cardOffer, string title, string details = "") => new(cardOffer, title, details);
}
