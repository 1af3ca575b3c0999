using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class IAPSubscriptionOfferPriceText : VendorPriceText
{
    [Set, TemplateSymbol(TemplateSymbolType.SubscriptionOffer)] public string SubscriptionOfferId { get; set; } = "";

    protected override string? ProductOf(ITemplateSource view) => Data.SubscriptionOffers[view.Value(SubscriptionOfferId)].IapProductId;
}
