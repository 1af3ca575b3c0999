using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetGachaOfferSeen : TemplateOfferSeen
{
    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    protected override string IdIn(ITemplateSource view)
    {
        var id = view.Value(GachaOfferId);
        Data.GachaOffers.Need(id);
        return id;
    }

    protected override bool IsNoted(string offerId) => IsSeen(offerId) || Pending.Contains(offerId);
}
