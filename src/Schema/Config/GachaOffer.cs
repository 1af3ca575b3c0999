using QV.Profile;

namespace QV.Config;

/// <summary>Sells random rewards from packs or from a loot box. Members without a player refer to the signed-in one, and exist only on the client.</summary>
public partial class GachaOffer : IConfigSetup, IOffer
{
    private Data _data = null!;

    /// <summary>The packs that are opened, in order.</summary>
    public GachaPack[] GachaPacks { get; private set; } = [];

    /// <summary>The loot box from which the offer draws, or null.</summary>
    public LootBox? LootBox { get; private set; }

    /// <summary>Shared with the steps that are created at run time.</summary>
    public OfferStock Stock { get; private set; } = new();

    public bool IsIAP => !string.IsNullOrEmpty(IapProductId);

    public bool CanBeRestocked => Stock.CanBeRestocked;

    public bool HasBeenRestocked => Stock.HasBeenRestocked(_data.LivePlayer);

    public int AvailableInventory => GetAvailableInventory(_data.LivePlayer);

    public int AffordableInventory => GetAffordableInventory(_data.LivePlayer);

    public bool IsValidAndEnabled => AvailableInventory > 0;

    /// <summary>Whether it is one of the packs of the tutorial, of which players open only one.</summary>
    public bool IsFirstPack => _data.TutorialOverrides?.TutorialGachaOfferIds?.Contains(GachaOfferId) == true;

    /// <summary>Whether the offer may be shown, apart from conditions that only delay it: ranks, events, the subscription and quests.</summary>
    public bool ValidShowConditions => GetValidShowConditions(_data.LivePlayer);

    /// <summary>This offer, or the first of the following ones that isn't sold out. Null if all are.</summary>
    public GachaOffer? FirstValidStepUpOffer => GetFirstStepUpGacha(this);

    /// <summary>Whether the next offer of the chain can be bought.</summary>
    public bool CanStepUpAfterPurchase => Data.Link(_data.GachaOffers, UnlockGachaOfferId) is { AvailableInventory: > 0 };

    OfferType IOffer.Kind => OfferType.Gacha;
    string IOffer.Id => GachaOfferId;
    string? IOffer.NextOfferId => UnlockGachaOfferId;

    public void Setup(Data data)
    {
        (_data, Stock) = (data, new());
        GachaPacks = [.. GachaPackIds.Select(id => data.GachaPacks[id])];
        LootBox = Data.Link(data.LootBoxes, LootBoxId);
    }

    public void AddStoreMembership(Data data, Store store) => Stock.AddStore(store, restocks: !DoesNotRestock && data.Settings.IsGachaRestockable);

    public bool IsMemberOfStore(Store store) => Stock.IsMemberOf(store);

    public int GetAvailableInventory(Player player) =>
        (IsLootBox() && !PlayerHasLootBoxStatus(player, LootBoxStatus.Active))
            || (IsFirstPack && player.TutorialStates?.Contains(Config_TutorialConstants.gacha_1_open) != true)
            ? 0 : Stock.Available(MaxSpins, player, player.GachaOffersPurchased, GachaOfferId);

    public int GetAffordableInventory(Player player)
    {
        var available = GetAvailableInventory(player);
        return IsIAP ? available : OfferStock.Affordable(available, player, CurrencyId, CurrencyCost);
    }

    public GachaOffer? GetFirstStepUpGacha(GachaOffer? offer) =>
        OfferStock.FirstValidStep(offer, _data.GachaOffers, _data.LivePlayer, static step => !step.ValidShowConditions);

    /// <summary>Returns the event that currently runs the offer, or null. Offers without an event return a permanent non-event.</summary>
    public EventInfo? GetEventInfo() => Gate2 is { } gate ? _data.GetEventInfo(gate, unionPhases: true) : EventInfo.NonEvent;

    /// <summary>Returns the picture of the pack that is currently sold.</summary>
    public Asset? PackAsset() => FirstValidStepUpOffer?.GachaPacks.FirstOrDefault() is { } pack ? Data.Link(_data.Assets, pack.AssetId) : null;

    /// <summary>Returns the showcases in the order in which they are presented. The order can differ with each call.</summary>
    public List<Showcase> RandomizedShowcases(Random random)
    {
        List<Showcase> showcases = [.. ShowcaseIds.SelectMany(id => _data.Showcases[id])];
        var first = ShowcaseType switch { GachaOfferShowcaseType.Fixed => showcases.Count, GachaOfferShowcaseType.FirstFixed => 1, _ => 0 };
        for (var last = showcases.Count - 1; last > first; last--)
        {
            var other = random.Next(first, last + 1);
            (showcases[last], showcases[other]) = (showcases[other], showcases[last]);
        }
        return showcases;
    }

    private bool GetValidShowConditions(Player player) =>
        new GateContext(player, _data).Allows(Gate2?.Filter(static gate => gate is { Rank: null, Event: null, VipSubscription: null, Quest: null }));

    // --- Loot boxes

    public bool IsLootBox() => !string.IsNullOrEmpty(LootBoxId);

    public bool IsGuildLootBox() => IsLootBox() && LootBox?.BoxType == LootBoxType.Guild;

    public bool IsLootBoxActive() => PlayerHasLootBoxStatus(_data.LivePlayer, LootBoxStatus.Active);

    public bool IsLootBoxLocked() => PlayerHasLootBoxStatus(_data.LivePlayer, LootBoxStatus.Locked);

    public bool IsLootBoxCompleted() => PlayerHasLootBoxStatus(_data.LivePlayer, LootBoxStatus.Completed);

    public bool IsLootBoxSkippable() => PlayerHasSkippableLootBox(_data.LivePlayer);

    public bool IsLootBoxSupplySufficient() => PlayerHasSufficientLootBoxSupply(_data.LivePlayer);

    public bool PlayerHasLootBoxStatus(Player player, LootBoxStatus status) => BoxOf(player)?.Status == status;

    public bool PlayerHasSkippableLootBox(Player player) => BoxOf(player)?.SkipAvailable == true;

    /// <summary>Whether the box still contains enough rewards for one purchase.</summary>
    public bool PlayerHasSufficientLootBoxSupply(Player player)
    {
        var progress = BoxOf(player)?.Progress ?? [];
        var left =
            (LootBoxGroups ?? [ConfigConstants.AllLootBoxGroupId]).Sum(group => progress.GetValueOrDefault(group) is { } stock ? stock.Total - stock.Used : 0);
        return left >= TotalLootBoxDraws;
    }

    /// <summary>Whether a purchase has emptied the box, or made it possible to skip the rest.</summary>
    public bool CanShowLootBoxPrompt(LootBoxInfo? oldInfo, LootBoxInfo? currentInfo) => IsLootBox() && (oldInfo, currentInfo) is
        ({ Status: not LootBoxStatus.Completed }, { Status: LootBoxStatus.Completed })
        or ({ Status: LootBoxStatus.Active, SkipAvailable: false }, { Status: LootBoxStatus.Active, SkipAvailable: true });

    /// <summary>Returns the message to show after a purchase has changed the box, or null.</summary>
    public string? GetLootBoxPrompt(LootBoxInfo? oldInfo, LootBoxInfo? currentInfo) => !CanShowLootBoxPrompt(oldInfo, currentInfo) ? null
        : currentInfo!.Status == LootBoxStatus.Completed ? LootBox?.CompletedBoxPopupId : LootBox?.SkipBoxPopupId;

    private LootBoxInfo? BoxOf(Player player) => IsLootBox() ? player.LootBoxes?.GetValueOrDefault(LootBoxId!) : null;
}
