using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the player can still buy an offer.</summary>
public sealed class CardOfferStockVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.CardOffer)] public string CardOfferId { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) => Data.CardOffers.GetValueOrDefault(view.Value(CardOfferId)) is { AvailableInventory: > 0 };
}
