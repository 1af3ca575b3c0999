using QV.Config;

namespace QV;

public static class OfferUtil
{
    private static Data Data => ConfigManager.Data;

    /// <summary>Returns the currency that an offer costs, or an empty text. Cards come before packs with the same id.</summary>
    public static string GetCostCurrencyId(string offerId) =>
        (Data.CardOffers.GetValueOrDefault(offerId)?.CurrencyId ?? Data.GachaOffers.GetValueOrDefault(offerId)?.CurrencyId
            ?? Data.InboxCampaignOffers?.GetValueOrDefault(offerId)?.CurrencyId) ?? "";

    internal static Currency? GetCostCurrency(string offerId) => Data.Currencies.GetValueOrDefault(GetCostCurrencyId(offerId));
}
