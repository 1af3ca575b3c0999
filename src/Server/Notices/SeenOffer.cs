using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Marks offers as seen, so that they lose their badge.</summary>
public sealed class SeenOffer : Handler<SeenOfferRequest, SeenOfferResponse>
{
    public override SeenOfferResponse Answer(SeenOfferRequest ask, Player player)
    {
        (player.Profile.SeenOfferIds ??= []).UnionWith(ask.SeenOfferIds.Where(id => player.Realm.Config.CardOffers.ContainsKey(id) || player.Realm.Config.GachaOffers.ContainsKey(id)));
        return new();
    }
}
