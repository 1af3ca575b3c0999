using QV.Profile;

namespace QV.Config;

/// <summary>
/// A shelf of the shop. It restocks at fixed times, counted from 1970 or from the start of its event. Members without a
/// player refer to the signed-in one, and exist only on the client.
/// </summary>
public partial class Store : IConfigSetup, IDataSearchable
{
    /// <summary>Stands for "no refresh" in results of seconds.</summary>
    public const double Never = double.MaxValue;

    private Data _data = null!;

    /// <summary>The store's items from all inventories, in the order of display.</summary>
    public List<StoreInventoryItem> Items { get; private set; } = [];

    public Asset? Asset { get; private set; }

    public bool Available => new GateContext(_data.LivePlayer, _data).Allows(Gate2);

    public bool VipExclusive => Gate2.IsVipExclusive();

    public bool CanBeRestockedManually => RestockCurrencyAmount > 0 && _data.Currencies.ContainsKey(RestockCurrencyId ?? "");

    /// <summary>Whether the store was restocked after the server last counted the player's purchases.</summary>
    public bool HasBeenRestocked => GetHasBeenRestocked(_data.LivePlayer);

    public bool GetHasBeenRestocked(Player player) => RestockTimerMinutes > 0 && _data.Context.Now > GetNextRestockTime(player.OffersUpdatedTimestamp);

    /// <summary>Whether a restock would change nothing, since the player has bought nothing that is limited and restocks.</summary>
    public bool IsFull(Player player)
    {
        return _data.CardOffers.Values.All(offer => IsFullOf(offer.Stock, offer.MaxInventory, player.CardOffersPurchased, offer.CardOfferId))
            && _data.GachaOffers.Values.All(offer => IsFullOf(offer.Stock, offer.MaxSpins, player.GachaOffersPurchased, offer.GachaOfferId));

        bool IsFullOf(OfferStock stock, int limit, OrderedMap<string, int>? purchases, string id) =>
            limit <= 0 || !stock.CanBeRestocked || !stock.IsMemberOf(this) || stock.Available(limit, player, purchases, id) >= limit;
    }

    public void Setup(Data data)
    {
        _data = data;
        Items = [.. data.StoreInventories.Values.SelectMany(list => list).Where(item => item.StoreId == StoreId).OrderBy(item => item.DisplayOrder)];
        Asset = Data.Link(data.Assets, AssetId);
    }

    /// <summary>Returns the first restock after a time, which is now if there is none. Returns 1970 if the store doesn't restock.</summary>
    public DateTime GetNextRestockTime(DateTime? after = null)
    {
        if (RestockTimerMinutes <= 0) return DateTime.UnixEpoch;
        var start = RunningEvent is { } running ? running.StartTime : DateTime.UnixEpoch;
        var elapsed = ((after ?? _data.Context.Now) - start).TotalMinutes;
        return elapsed <= 0 ? start : start.AddMilliseconds(Math.Round(RestockTimerMinutes * (Math.Floor(elapsed / RestockTimerMinutes) + 1) * 60_000));
    }

    /// <summary>Returns the end of the store's event. The maximum date means that it never ends, and 1970 that it is closed.</summary>
    public DateTime GetEndTime() =>
        Gate2 is null || Data.FirstEvent(Gate2) is not { Id.Count: > 0 } ? DateTime.MaxValue : RunningEvent?.EndTime ?? DateTime.UnixEpoch;

    /// <returns><see cref="Never"/> if the store doesn't end or has ended.</returns>
    public double GetSecondsToEndRefresh() => GetEndTime() is var end && end != DateTime.MaxValue ? SecondsUntil(end) : Never;

    /// <returns><see cref="Never"/> if the store doesn't restock.</returns>
    public double GetSecondsToRestockRefresh() => RestockTimerMinutes > 0 ? SecondsUntil(GetNextRestockTime()) : Never;

    /// <summary>Returns the items to show. The next step replaces a sold-out item that has one.</summary>
    public List<StoreInventoryItem> GetAvailableItems() => GetAvailableItems(_data.LivePlayer);

    public List<StoreInventoryItem> GetAvailableItems(Player player) => [.. Items.Select(item => item.GetCurrentStep(player)).OfType<StoreInventoryItem>()];

    /// <summary>Returns when an event next shows or hides one of the items. The maximum date means never.</summary>
    public DateTime FindNextItemEventBoundary() => NextBoundary(Items).Time;

    public StoreInventoryItem? FindNextItemForEventBoundary() => NextBoundary(Items).Item;

    /// <summary>Returns when an event next adds an item. The maximum date means never.</summary>
    public DateTime FindNextNewOffers() => NextBoundary(Items.Where(static item => item.FindEventPhase() is null)).Time;

    /// <summary>Whether the player's rank and the store's event allow to enter.</summary>
    public bool StoreIsAvailable() => StoreIsAvailable(_data.LivePlayer);

    public bool StoreIsAvailable(Player player)
    {
        if (Gate2 is null) return true;
        if (player.GetRankUnlockInfo(Gate2).RankUnlock != RankUnlock.Available || _data.GetEventInfo(Gate2, unionPhases: true) is not { } info) return false;
        return info.Phase == EventPhase.NonEvent || _data.Context.Now < info.EndTime;
    }

    public void AddTerms(ISet<string> matchingTerms)
    {
        foreach (var item in Items)
        {
            var kind = item.OfferType switch
            {
                OfferType.Gacha => "gacha:",
                OfferType.Card => "card:",
                OfferType.LegacyStoreProduct => "store:",
                OfferType.Subscription => "subscription:",
                OfferType.InboxCampaign => "inboxcampaign:",
                OfferType.Gem => "gem:",
                OfferType.GemPass => "gempass:",
                _ => null,
            };
            if (kind is not null) matchingTerms.Add(kind + item.OfferId.ToLowerInvariant());
        }
    }

    private EventInfo? RunningEvent =>
        Gate2 is { } gate && _data.GetEventInfo(gate, unionPhases: true) is { Phase: not EventPhase.NonEvent } info ? info : null;

    private double SecondsUntil(DateTime time) => (time - _data.Context.Now).TotalSeconds is > 0 and var seconds ? seconds : Never;

    private (DateTime Time, StoreInventoryItem? Item) NextBoundary(IEnumerable<StoreInventoryItem> items)
    {
        (DateTime Time, StoreInventoryItem? Item) next = (DateTime.MaxValue, null);
        foreach (var item in items)
        {
            if (item.Gate2 is not { } gate || _data.LivePlayer.GetRankUnlockInfo(gate).RankUnlock != RankUnlock.Available) continue;
            var boundary = _data.FindForwardEvent(gate, unionPhases: true);
            if (boundary > _data.Context.Now && boundary < next.Time) next = (boundary, item);
        }
        return next;
    }
}
