using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class IAPGachaOfferPriceText : VendorPriceText
{
    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    protected override string? ProductOf(ITemplateSource view) => Data.GachaOffers[view.Value(GachaOfferId)].FirstValidStepUpOffer?.IapProductId;
}
