using QV.Config;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>Counts a purchase of an offer with a limit.</summary>
    internal void CountPurchase(IOffer offer)
    {
        if (offer is CardOffer card) Count(Profile.CardOffersPurchased ??= [], card.CardOfferId);
        else if (offer is GachaOffer gacha) Count(Profile.GachaOffersPurchased ??= [], gacha.GachaOfferId);
        SetOffersCounted(Game.Now);

        static void Count(OrderedMap<string, int> purchases, string id) => purchases[id] = Math.Min(int.MaxValue - 1, purchases.GetValueOrDefault(id)) + 1;
    }

    /// <summary>Forgets purchases of these offers, so that they are available again.</summary>
    internal void Restock(Predicate<OfferStock> isRestocked)
    {
        var isChanged = Forget(Profile.CardOffersPurchased, id => Game.Config.CardOffers.GetValueOrDefault(id)?.Stock);
        isChanged |= Forget(Profile.GachaOffersPurchased, id => Game.Config.GachaOffers.GetValueOrDefault(id)?.Stock);
        if (isChanged) SetOffersCounted(Game.Now);

        bool Forget(OrderedMap<string, int>? purchases, Func<string, OfferStock?> stockOf)
        {
            var restocked = purchases?.Keys.Where(id => stockOf(id) is { } stock && isRestocked(stock)).ToList() ?? [];
            foreach (var id in restocked) purchases!.Remove(id);
            return restocked.Count > 0;
        }
    }

    /// <summary>Forgets the purchases from before the last restock. The client does the same until it gets the new counts.</summary>
    private void RestockOffers()
    {
        var counted = DateTime.UnixEpoch.AddMilliseconds(Notes.OffersCounted);
        if (counted > Game.Now) SetOffersCounted(Game.Now);
        else _profile.OffersUpdated(forceUpdate: true, counted);
        Restock(stock => stock.HasBeenRestocked(_profile));
    }

    private void SetOffersCounted(DateTime at)
    {
        Notes.OffersCounted = at.UnixMilliseconds;
        _profile.OffersUpdated(forceUpdate: true, at);
    }
}
