using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetCardOfferSeen : TemplateOfferSeen
{
    [Set, TemplateSymbol(TemplateSymbolType.CardOffer)] public string CardOfferId { get; set; } = "";

    protected override string IdIn(ITemplateSource view) => view.Value(CardOfferId);
}
