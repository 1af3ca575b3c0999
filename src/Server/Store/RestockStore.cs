using QV.Protocol;

namespace QV.Server;

/// <summary>Restocks a store before its time, for a price.</summary>
public sealed class RestockStore : Handler<RestockStoreRequest, RestockStoreResponse>
{
    public override RestockStoreResponse Handle(RestockStoreRequest request, Player player)
    {
        var profile = player.Profile;
        if (!player.Game.Config.Stores.TryGetValue(request.StoreId, out var store) || !store.CanBeRestockedManually
            || !store.StoreIsAvailable(profile) || !profile.CanUse(store.Gate2))
            throw new Refusal($"{request.StoreId} can't be restocked");
        if (store.IsFull(profile)) throw new Refusal($"nothing is missing in {request.StoreId}");
        player.Charge(store.RestockCurrencyId, store.RestockCurrencyAmount);
        player.Restock(stock => stock.CanBeRestocked && stock.IsMemberOf(store));
        return new();
    }
}
