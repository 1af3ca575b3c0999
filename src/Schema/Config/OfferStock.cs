using QV.Profile;

namespace QV.Config;

/// <summary>
/// The stock of an offer that each player can buy a limited number of times. The stores that list the offer restock it
/// at fixed times, and purchases before the last restock don't count.
/// </summary>
public sealed class OfferStock
{
    private readonly HashSet<Store> _stores = [];

    public bool CanBeRestocked { get; private set; }

    public void AddStore(Store store, bool restocks)
    {
        _stores.Add(store);
        CanBeRestocked |= restocks && store.RestockTimerMinutes > 0;
    }

    public bool IsMemberOf(Store store) => _stores.Contains(store);

    /// <summary>Whether a store lists the offer, directly or as a later step.</summary>
    public bool IsListed => _stores.Count > 0;

    /// <summary>Whether a store restocked the offer after the server last counted the player's purchases.</summary>
    public bool HasBeenRestocked(Player player) => CanBeRestocked && _stores.Any(store => store.GetHasBeenRestocked(player));

    /// <param name="limit">How often a player can buy the offer; 0 for any number.</param>
    public int Available(int limit, Player player, OrderedMap<string, int>? purchases, string offerId) =>
        limit <= 0 ? int.MaxValue : HasBeenRestocked(player) ? limit : Math.Max(0, limit - (purchases?.GetValueOrDefault(offerId) ?? 0));

    /// <summary>Limits a stock to what the player can pay for.</summary>
    public static int Affordable(int available, Player player, string? currencyId, int cost)
    {
        if (string.IsNullOrEmpty(currencyId)) return 0;
        return cost <= 0 ? available : (int)Math.Min(available, Math.Max(0, player.GetCurrency(currencyId)?.AmountNow ?? 0) / cost);
    }

    /// <summary>Whether one of the offers that lead to this one is sold out, or there are none.</summary>
    public static bool IsReached(IEnumerable<IOffer> offers, string offerId, Player player)
    {
        var previous = offers.Where(other => other.NextOfferId == offerId).ToList();
        return previous.Count == 0 || previous.Exists(other => other.GetAvailableInventory(player) <= 0);
    }

    /// <summary>Returns the first offer of a chain that can still be bought. A chain that leads back to itself ends there.</summary>
    public static T? FirstValidStep<T>(T? first, OrderedMap<string, T> offers, Player player, Predicate<T>? stopsAt = null) where T : class, IOffer
    {
        HashSet<T> seen = [];
        for (var offer = first; offer is not null && seen.Add(offer); offer = Data.Link(offers, offer.NextOfferId))
            if (offer.GetAvailableInventory(player) > 0 || stopsAt?.Invoke(offer) == true) return offer;
        return null;
    }
}
