using QV.Profile;

namespace QV.Config;

/// <summary>
/// A place in a store, with the offer that it sells. A sold-out offer can give way to the next one of its chain, for
/// which a new item is created. Members without a player refer to the signed-in one, and exist only on the client.
/// </summary>
public partial class StoreInventoryItem : IConfigSetup
{
    private static readonly Gate2 AlwaysMet = Gate2Helpers.AndGate();

    private Data _data = null!;

    /// <summary>The offer, or null for a kind that this version doesn't know.</summary>
    public IOffer? Offer { get; private set; }

    /// <summary>The store that lists the item. Null for an offer that none does.</summary>
    public Store? Store => _data.Stores.GetValueOrDefault(StoreId);

    public int CurrencyCost => Offer?.CurrencyCost ?? 0;

    public string CurrencyId => Offer?.CurrencyId ?? "";

    public Gate2 OfferGates => Offer?.Gate2 ?? AlwaysMet;

    public GachaOffer? Gacha => Offer as GachaOffer;
    public CardOffer? Card => Offer as CardOffer;
    public LegacyStoreProductOffer? LegacyStoreProduct => Offer as LegacyStoreProductOffer;
    public SubscriptionOffer? SubscriptionOffer => Offer as SubscriptionOffer;
    public InboxCampaignOffer? InboxCampaignOffer => Offer as InboxCampaignOffer;
    public GemOffer? GemOffer => Offer as GemOffer;
    public GemPassOffer? GemPassOffer => Offer as GemPassOffer;

    /// <summary>Whether the item is shown.</summary>
    public bool IsActive => GetIsActive(_data.LivePlayer);

    /// <summary>Whether the item's own condition is met, regardless of the offer and its stock.</summary>
    public bool IsActiveIgnoreStockInventory => new GateContext(_data.LivePlayer, _data).Allows(Gate2);

    public int AvailableInventory => Offer?.GetAvailableInventory(_data.LivePlayer) ?? int.MaxValue;

    public int AffordableInventory => Offer?.GetAffordableInventory(_data.LivePlayer) ?? int.MaxValue;

    /// <summary>Whether another offer follows when this one is sold out.</summary>
    public bool HasUnlock => !string.IsNullOrEmpty(Offer?.NextOfferId);

    public bool DoesNotRestock => Offer?.DoesNotRestock ?? false;

    /// <summary>Returns the item of the first store that lists an offer, or one without a store. Null if there is no such offer.</summary>
    public static StoreInventoryItem? ForOffer(Data data, string offerId)
    {
        if (data.StoreInventories.Values.SelectMany(static items => items).FirstOrDefault(item => item.OfferId == offerId) is { } listed) return listed;
        OfferType? type = data.CardOffers.ContainsKey(offerId) ? OfferType.Card
            : data.GachaOffers.ContainsKey(offerId) ? OfferType.Gacha
            : data.SubscriptionOffers.ContainsKey(offerId) ? OfferType.Subscription
            : data.GemOffers.ContainsKey(offerId) ? OfferType.Gem
            : data.GemPassOffers.ContainsKey(offerId) ? OfferType.GemPass
            : data.InboxCampaignOffers?.ContainsKey(offerId) == true ? OfferType.InboxCampaign
            : null;
        if (type is null) return null;
        return new(storeId: "", type.Value, offerId, displayOrder: 0, new() { Value = "" })
        {
            _data = data, Offer = data.FindOffer(type.Value, offerId), Gate2 = AlwaysMet,
        };
    }

    public void Setup(Data data)
    {
        _data = data;
        var store = data.Stores[StoreId];
        Offer = data.FindOffer(OfferType, OfferId);
        // Later steps restock together with the first one, whether they were shown yet or not.
        HashSet<IOffer> seen = [];
        for (var offer = Offer; offer is not null && seen.Add(offer); offer = string.IsNullOrEmpty(offer.NextOfferId)
            ? null
            : data.FindOffer(OfferType, offer.NextOfferId))
        {
            if (offer is CardOffer card) card.AddStoreMembership(data, store);
            else if (offer is GachaOffer gacha) gacha.AddStoreMembership(data, store);
        }
    }

    public bool GetIsActive(Player player)
    {
        if (!IsOpenFor(player)) return false;
        if ((Offer?.GetAvailableInventory(player) ?? int.MaxValue) > 0) return true;
        if (HasUnlock) return false;
        return DoesNotRestock ? IgnoreStockHide : !HideSoldOut;
    }

    /// <summary>Whether the conditions of the item and of its offer are met, regardless of the stock.</summary>
    public bool IsOpenFor(Player player)
    {
        var context = new GateContext(player, _data);
        return context.Allows(Gate2) && context.Allows(Offer?.Gate2);
    }

    /// <summary>Whether the player can buy what is shown here, and doesn't lack a rank or the subscription for it.</summary>
    public bool IsUnlockedFor(Player player) => player.CanUse(Store?.Gate2) && player.CanUse(Gate2) && player.CanUse(Offer?.Gate2);

    /// <summary>Creates an item for the next offer of the chain. Returns null at its end.</summary>
    public StoreInventoryItem? GetStepUp() => HasUnlock ? CreateSetupStoreInventoryItemForStepUp(Offer!.NextOfferId!) : null;

    /// <summary>Returns the item to show here: this one, or the first later step that isn't sold out. Null if there is nothing to show.</summary>
    public StoreInventoryItem? GetCurrentStep(Player player)
    {
        if (GetIsActive(player)) return this;
        HashSet<string> seen = [];
        for (var step = this; step is not null && seen.Add(step.OfferId); step = step.GetStepUp())
            if (!step.HasUnlock || step.Offer!.GetAvailableInventory(player) != 0) return step.GetIsActive(player) ? step : null;
        return null;
    }

    /// <summary>Creates an item for the first offer of the chain that can be bought, which can be this one. Null if there is none.</summary>
    public StoreInventoryItem? FindFirstAvailableStepUp() => Offer switch
    {
        CardOffer card when card.FirstValidStepUpCardOffer is { } step => CreateSetupStoreInventoryItemForStepUp(step.CardOfferId),
        GachaOffer gacha when gacha.FirstValidStepUpOffer is { } step => CreateSetupStoreInventoryItemForStepUp(step.GachaOfferId),
        _ => null,
    };

    /// <summary>Creates an item for another offer at the same place.</summary>
    public StoreInventoryItem CreateSetupStoreInventoryItemForStepUp(string newOfferId)
    {
        var step = new StoreInventoryItem(StoreId, OfferType, newOfferId, DisplayOrder, Display)
        {
            InlinePurchase = InlinePurchase, IgnoreStockHide = IgnoreStockHide, AssetId = AssetId, TemplateIds = TemplateIds,
            TemplatePrefetch = TemplatePrefetch, HideSoldOut = HideSoldOut, Gate2 = Gate2,
        };
        step.Setup(_data);
        return step;
    }

    /// <summary>Returns a key for caches of the item's view. It differs between the events in which the item is sold.</summary>
    public string GetIdentifierKey() => string.Join('-', [StoreId, $"{OfferType}", OfferId, .. (Gate2 is null ? null : Data.FirstEvent(Gate2)?.Id) ?? []]);

    /// <summary>Returns the product of the platform's store, or an empty text.</summary>
    public string GetIapProductId() => Offer?.IapProductId ?? "";

    public bool GetIsVipExclusive() => Gate2.IsVipExclusive() || OfferGates.IsVipExclusive();

    /// <summary>Whether the player can pay for a restock of this item.</summary>
    public bool CanBeRestockedByStore(Store store) =>
        store.CanBeRestockedManually && (Gacha?.Stock ?? Card?.Stock) is { CanBeRestocked: true } stock && stock.IsMemberOf(store);

    /// <summary>Returns the current phase of the item's event. Null if it has none, or if none is near.</summary>
    public EventInfo? FindEventPhase() =>
        Gate2 is { } gate && _data.GetEventInfo(gate, unionPhases: false) is { Phase: not EventPhase.NonEvent } info ? info : null;

    /// <summary>Returns the end of the item's event, or 1970 if none is running.</summary>
    public DateTime GetEndTime() =>
        Gate2 is { } gate && _data.GetEventInfo(gate, unionPhases: true) is { Phase: not EventPhase.NonEvent } info ? info.EndTime : DateTime.UnixEpoch;

    /// <summary>Always the latest time, since items of a store have no start.</summary>
    public DateTime GetStartTime() => DateTime.MaxValue;
}
