using QV.Profile;

namespace QV.Config;

/// <summary>Refers to an offer of any kind.</summary>
public partial class PurchasableOffer
{
    /// <summary>The kind in purchase requests. Kinds that aren't bought that way count as cards.</summary>
    public OfferType OfferTypeAsConfigOfferType => OfferType switch
    {
        PurchasableOfferType.Gacha => Config.OfferType.Gacha,
        PurchasableOfferType.Subscription => Config.OfferType.Subscription,
        PurchasableOfferType.Gem => Config.OfferType.Gem,
        PurchasableOfferType.GemPass => Config.OfferType.GemPass,
        _ => Config.OfferType.Card,
    };

    /// <summary>Only packs and cards are sold for a currency of the game through such a reference.</summary>
    public IOffer? FindSoldForCurrency(Data data) =>
        OfferType is PurchasableOfferType.Gacha or PurchasableOfferType.Card ? data.FindOffer(OfferTypeAsConfigOfferType, OfferId) : null;

    public int GetAvailableInventory(Data data, Player player) => FindSoldForCurrency(data)?.GetAvailableInventory(player) ?? 0;

    public int GetAffordableInventory(Data data, Player player) => FindSoldForCurrency(data)?.GetAffordableInventory(player) ?? 0;

    public string GetIapProductId(Data data) =>
        OfferType == PurchasableOfferType.LegacyStoreProduct ? "" : data.FindOffer((OfferType)(int)OfferType, OfferId)?.IapProductId ?? "";

    public bool IsIAP(Data data) => GetIapProductId(data).Length > 0;

    public bool IsGuildLootBox(Data data) => data.GachaOffers.GetValueOrDefault(OfferId)?.IsGuildLootBox() == true;
}
