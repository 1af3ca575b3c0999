using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows its object if the server has recorded that the offer was viewed. Inverted, it marks new offers.
/// </summary>
public sealed class TemplateAssetCardOfferSeenVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.CardOffer)] public string CardOfferId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Invert { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) => TemplateOfferSeen.IsSeen(view.Value(CardOfferId)) != view.Flag(Invert);
}
