using QV.Protocol;

namespace QV.Server;

/// <summary>Restocks a store before its time, for a price.</summary>
public sealed class RestockStore : Handler<RestockStoreRequest, RestockStoreResponse>
{
    public override RestockStoreResponse Answer(RestockStoreRequest ask, Player player)
    {
        var profile = player.Profile;
        if (!player.Realm.Config.Stores.TryGetValue(ask.StoreId, out var store) || !store.CanBeRestockedManually || !store.StoreIsAvailable(profile) || !profile.CanUse(store.Gate2))
            throw new Refusal(ErrorReason.RequestSpecific, $"{ask.StoreId} can't be restocked");
        if (store.IsFull(profile)) throw new Refusal(ErrorReason.RequestSpecific, $"nothing is missing in {ask.StoreId}");
        player.Charge(store.RestockCurrencyId, store.RestockCurrencyAmount);
        player.Restock(stock => stock.CanBeRestocked && stock.IsMemberOf(store));
        return new();
    }
}
