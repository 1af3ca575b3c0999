using QV.Protocol;

namespace QV.Server;

/// <summary>Marks offers as seen, so that they lose their badge.</summary>
public sealed class SeenOffer : Handler<SeenOfferRequest, SeenOfferResponse>
{
    public override SeenOfferResponse Handle(SeenOfferRequest request, Player player)
    {
        (player.Profile.SeenOfferIds ??= [])
            .UnionWith(request.SeenOfferIds.Where(id => player.Game.Config.CardOffers.ContainsKey(id) || player.Game.Config.GachaOffers.ContainsKey(id)));
        return new();
    }
}
