using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <inheritdoc cref="TemplateAssetCardOfferSeenVisibility"/>
public sealed class TemplateAssetGachaOfferSeenVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Invert { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) => TemplateOfferSeen.IsSeen(view.Value(GachaOfferId)) != view.Flag(Invert);
}
