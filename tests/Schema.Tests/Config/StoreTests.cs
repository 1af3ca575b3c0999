using QV;
using QV.Config;
using QV.Profile;
using Vantorial.Tests;

namespace Vantorial.Schema.Tests;

/// <summary>Tests stock, restocks and chains of offers, which client and server share.</summary>
public sealed class StoreTests
{
    private const string Shelf = "shelf", Gold = "gold", Fair = "fair";
    private static readonly DateTime Day = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly SmallGame _game = new();

    private Player Me => _game.Me;
    private Store Store => _game.Data.Stores[Shelf];

    [Fact]
    public void A_sold_out_offer_gives_way_to_the_next_until_the_store_restocks()
    {
        Sell("a", limit: 2, next: "b");
        AddCard("b", limit: 1, next: "c");
        AddCard("c", limit: 1);
        Start(restockMinutes: 60);

        Buy("a", 1);
        Assert.Equal(("a", 1), Shown());
        Buy("a", 2);
        Assert.Equal(("b", 1), Shown());
        Buy("b", 1);
        Buy("c", 1);
        Assert.Equal(("c", 0), Shown());

        _game.Time = Day.AddHours(1).AddSeconds(1);
        Assert.Equal(("a", 2), Shown());
    }

    [Theory]
    [InlineData(true, false, false, false)]
    [InlineData(true, false, true, true)]
    [InlineData(false, false, false, true)]
    [InlineData(false, true, false, false)]
    public void Sold_out_items_are_listed_only_if_they_restock(bool doesNotRestock, bool hidesSoldOut, bool ignoresStock, bool isShown)
    {
        var item = Sell("a", limit: 1, doesNotRestock: doesNotRestock);
        (item.HideSoldOut, item.IgnoreStockHide) = (hidesSoldOut, ignoresStock);
        Start(restockMinutes: 60);
        Buy("a", 1);
        Assert.Equal(isShown, Store.GetAvailableItems().Count == 1);
    }

    [Fact]
    public void Chains_that_lead_back_to_themselves_end()
    {
        Sell("a", limit: 1, next: "b");
        AddCard("b", limit: 1, next: "a");
        Start();
        Buy("a", 1);
        Buy("b", 1);
        Assert.Empty(Store.GetAvailableItems());
        Assert.Null(_game.Data.CardOffers["a"].FirstValidStepUpCardOffer);
    }

    [Theory]
    [InlineData(60, 150, 180)]
    [InlineData(60, 180, 240)]
    [InlineData(0, 150, null)]
    public void Restocks_are_counted_from_1970(double period, int minutes, int? next)
    {
        Start(period);
        Assert.Equal(next is { } expected ? DateTime.UnixEpoch.AddMinutes(expected) : DateTime.UnixEpoch,
            Store.GetNextRestockTime(DateTime.UnixEpoch.AddMinutes(minutes)));
    }

    [Fact]
    public void A_store_with_an_event_restocks_from_its_start_and_closes_at_its_end()
    {
        AddFair(Day.AddHours(10), TimeSpan.FromHours(8));
        _game.Data.Stores[Shelf] = new() { Gate2 = new() { Event = new([Fair], EventPhases.Main) } };
        Start(restockMinutes: 90);
        Assert.Equal((DateTime.UnixEpoch, false), (Store.GetEndTime(), Store.StoreIsAvailable()));

        _game.Time = Day.AddHours(12);
        Assert.Equal((Day.AddHours(13), Day.AddHours(18), true), (Store.GetNextRestockTime(), Store.GetEndTime(), Store.StoreIsAvailable()));
        Assert.True(Store.HasBeenRestocked);

        _game.Time = Day.AddHours(18);
        Assert.Equal((QV.Config.Store.Never, false), (Store.GetSecondsToEndRefresh(), Store.StoreIsAvailable()));
    }

    [Fact]
    public void The_next_change_of_a_shelf_is_the_earliest_event_of_its_items()
    {
        AddFair(Day.AddHours(3), TimeSpan.FromHours(1));
        Sell("a", limit: 1).Gate2 = new() { Event = new([Fair], EventPhases.Main) };
        Sell("b", limit: 1);
        Start();
        Assert.Equal((Day.AddHours(3), "a"), (Store.FindNextItemEventBoundary(), Store.FindNextItemForEventBoundary()?.OfferId));
        Assert.Equal(["b"], Store.GetAvailableItems().Select(item => item.OfferId));
    }

    [Theory]
    [InlineData(300, 950, 0, 3)]
    [InlineData(300, 950, 2, 2)]
    [InlineData(0, 0, 2, 2)]
    [InlineData(300, 299, 0, 0)]
    public void Players_can_buy_as_often_as_stock_and_balance_allow(int price, int gold, int limit, int expected)
    {
        Sell("a", limit).Setup(_game.Data);
        var offer = _game.Data.CardOffers["a"];
        (offer.CurrencyId, offer.CurrencyCost) = (Gold, price);
        Start();
        Me.Currencies![Gold].Amount = gold;
        Assert.Equal(expected, offer.AffordableInventory);
        offer.CurrencyId = "";
        Assert.Equal(0, offer.AffordableInventory);
    }

    [Fact]
    public void A_mission_sells_its_currency_until_the_last_offer_is_sold_out()
    {
        AddCard("a", limit: 1, next: "b");
        AddCard("b", limit: 1);
        var mission = _game.Data.Missions["road"] = new() { CurrencyCardOfferId = "a" };
        Start();
        Assert.Equal((true, false), (mission.HasPurchasableBattleCurrency(), mission.HasPurchasableRaidTicket()));
        Buy("a", 1);
        Assert.True(mission.HasPurchasableBattleCurrency());
        Buy("b", 1);
        Assert.False(mission.HasPurchasableBattleCurrency());
    }

    [Theory]
    [InlineData(OfferType.Gacha, "e1 e2", "shelf-Gacha-g1-e1-e2")]
    [InlineData(OfferType.Gem, "", "shelf-Gem-g1")]
    public void The_key_of_a_store_item_contains_its_events(OfferType type, string events, string key)
    {
        var item = new StoreInventoryItem { StoreId = Shelf, OfferType = type, OfferId = "g1" };
        if (events != "") item.Gate2 = Gate2Helpers.AndGate(new() { InGuild = new() }, new() { Event = new([.. events.Split(' ')], EventPhases.Main) });
        Assert.Equal((key, DateTime.MaxValue), (item.GetIdentifierKey(), item.GetStartTime()));
    }

    [Theory]
    [InlineData(PurchasableOfferType.Gacha, OfferType.Gacha)]
    [InlineData(PurchasableOfferType.GemPass, OfferType.GemPass)]
    [InlineData(PurchasableOfferType.LegacyStoreProduct, OfferType.Card)]
    [InlineData(PurchasableOfferType.InboxCampaign, OfferType.Card)]
    [InlineData((PurchasableOfferType)9, OfferType.Card)]
    public void Offers_that_no_purchase_request_knows_count_as_cards(PurchasableOfferType type, OfferType expected) =>
        Assert.Equal(expected, new PurchasableOffer(type, "a").OfferTypeAsConfigOfferType);

    /// <summary>An asterisk means that the rest of the box can be skipped.</summary>
    [Theory]
    [InlineData("Active", "Completed", true)]
    [InlineData("Locked", "Completed", true)]
    [InlineData("Completed", "Completed", false)]
    [InlineData("Active", "Active*", true)]
    [InlineData("Active*", "Active*", false)]
    [InlineData("Locked", "Active*", false)]
    public void A_prompt_is_due_when_a_purchase_has_emptied_the_loot_box_or_made_it_skippable(string before, string after, bool isDue)
    {
        var offer = _game.Data.GachaOffers["pack"] = new()
        {
            GachaOfferId = "pack", GachaPackIds = [], ShowcaseIds = [], LootBoxId = "box", UnlockGachaOfferId = "next",
        };
        _game.Data.GachaOffers["next"] = new() { GachaOfferId = "next", GachaPackIds = [], ShowcaseIds = [], MaxSpins = 1 };
        _game.Data.LootBoxes["box"] = new() { LootBoxId = "box", CompletedBoxPopupId = "empty", SkipBoxPopupId = "skip" };
        Start();
        Me.LootBoxes = new() { ["box"] = Box(after) };
        Assert.Equal(isDue, offer.CanShowLootBoxPrompt(Box(before), Box(after)));
        Assert.Equal(isDue ? after == "Completed" ? "empty" : "skip" : null, offer.GetLootBoxPrompt(Box(before), Box(after)));
        Assert.Equal((after == "Active*", false, after == "Completed"), (offer.IsLootBoxActive(), offer.IsLootBoxLocked(), offer.IsLootBoxCompleted()));
        Assert.False(_game.Data.GachaOffers["next"].CanShowLootBoxPrompt(Box(before), Box(after)));

        Assert.Equal((true, false), (offer.CanStepUpAfterPurchase, _game.Data.GachaOffers["next"].CanStepUpAfterPurchase));
        Me.GachaOffersPurchased = new() { ["next"] = 1 };
        Assert.False(offer.CanStepUpAfterPurchase);

        static LootBoxInfo Box(string state) => new(Enum.Parse<LootBoxStatus>(state.TrimEnd('*')), state.EndsWith('*'), []);
    }

    [Fact]
    public void Showcases_keep_their_fixed_places()
    {
        foreach (var id in new[] { "1", "2", "3", "4" }) _game.Data.Showcases[id] = [new() { ShowcaseId = id }];
        var offer = _game.Data.GachaOffers["pack"] = new()
        {
            GachaOfferId = "pack",
            GachaPackIds = [],
            ShowcaseIds = ["1", "2", "3", "4"],
            ShowcaseType = GachaOfferShowcaseType.FirstFixed
        };
        Start();
        var orders = Enumerable.Range(0, 50)
            .Select(seed => string.Concat(offer.RandomizedShowcases(new(seed)).Select(showcase => showcase.ShowcaseId))).Distinct().ToList();
        Assert.All(orders, order => Assert.StartsWith("1", order));
        Assert.Equal(6, orders.Count);
    }

    private (string, int) Shown() => Store.GetAvailableItems() is [var item] ? (item.OfferId, item.AvailableInventory) : ("", 0);

    private void Buy(string offer, int times)
    {
        (Me.CardOffersPurchased ??= [])[offer] = times;
        Me.OffersUpdated(forceUpdate: true);
    }

    private void Start(double restockMinutes = 0)
    {
        _game.Data.Currencies[Gold] = new() { CurrencyId = Gold };
        if (!_game.Data.Stores.ContainsKey(Shelf)) _game.Data.Stores[Shelf] = new();
        (Store.StoreId, Store.RestockTimerMinutes) = (Shelf, restockMinutes);
        Me.Currencies = [];
        _game.Start();
    }

    private StoreInventoryItem Sell(string id, int limit, string next = "", bool doesNotRestock = false)
    {
        AddCard(id, limit, next, doesNotRestock);
        if (!_game.Data.Stores.ContainsKey(Shelf)) _game.Data.Stores[Shelf] = new() { StoreId = Shelf };
        if (!_game.Data.StoreInventories.TryGetValue(Shelf, out var items)) _game.Data.StoreInventories[Shelf] = items = [];
        items.Add(new() { StoreId = Shelf, OfferType = OfferType.Card, OfferId = id, DisplayOrder = items.Count });
        return items[^1];
    }

    private void AddCard(string id, int limit, string next = "", bool doesNotRestock = false) =>
        _game.Data.CardOffers[id] = new() { CardOfferId = id, MaxInventory = limit, UnlockCardOfferId = next, DoesNotRestock = doesNotRestock };

    private void AddFair(DateTime start, TimeSpan length)
    {
        var (from, to) = (DateTimeUTC.FromDateTime(start), DateTimeUTC.FromDateTime(start + length));
        _game.Data.Events[Fair] = new(Fair, from, from, to, to, 0, "");
    }
}
