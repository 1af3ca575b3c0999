using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows once the server knows that the offer was seen; inverted, it marks what is new.</summary>
public sealed class TemplateAssetCardOfferSeenVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.CardOffer)] public string CardOfferId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Invert { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) => TemplateOfferSeen.IsSeen(view.Value(CardOfferId)) != view.Flag(Invert);
}
