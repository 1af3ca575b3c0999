using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class IAPCardOfferPriceText : VendorPriceText
{
    [Set, TemplateSymbol(TemplateSymbolType.CardOffer)] public string CardOfferId { get; set; } = "";

    protected override string? ProductOf(ITemplateSource view) => Data.CardOffers[view.Value(CardOfferId)].FirstValidStepUpCardOffer?.IapProductId;
}
