using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

/// <summary>Tests what the server sells, on a shelf of its own that restocks every hour.</summary>
public sealed class PurchaseTests : IDisposable
{
    private const string Shelf = "test_shelf", Gold = "gold", Gems = "gems", Tickets = "raid_tickets", Box = "test_box";

    private readonly Book _book = Book.Write();
    private readonly Dice _dice = new();
    private TestGame _game = null!;
    private IDisposable _entered = null!;

    /// <summary>Stands still, so that the shelf restocks only when a test wants it.</summary>
    private DateTime _now = new(2027, 3, 1, 12, 10, 0, DateTimeKind.Utc);

    public PurchaseTests()
    {
        _book.Data.Stores[Shelf] =
            Members.Complete(new Store { StoreId = Shelf, RestockTimerMinutes = 60, RestockCurrencyId = Gems, RestockCurrencyAmount = 5 });
        _book.Data.StoreInventories[Shelf] = [];
    }

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void A_purchase_costs_its_exact_price_and_grants_its_reward_once()
    {
        Card("ticket", price: 300, limit: 1);
        Start(gold: 650);
        var (gold, tickets) = (Balance(Gold), Balance(Tickets));
        _game.Server.Faults.Inject(FaultKind.TruncateResponse, "store/purchase");
        var pack = _game.Send(new PurchaseOfferRequest("ticket", OfferType.Card)).Pack;
        Assert.Equal((Tickets, 2), (pack.Rewards!.Single().ItemId, pack.Rewards!.Single().ItemAmount));
        Assert.Equal((gold - 300, tickets + 2), (Balance(Gold), Balance(Tickets)));
        Refuses("ticket");
        Assert.Equal(gold - 300, Balance(Gold));
    }

    /// <summary>The event begins two minutes after it is announced, and lasts four.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(3, true)]
    [InlineData(7, false)]
    public void A_pack_that_is_shown_before_and_after_its_event_is_only_sold_meanwhile(int minutes, bool isSold)
    {
        Start(gold: 0);
        _game.Server.Change(static state => state.Config.GachaOffers[Trunks.TideChest].Gate2 = Gates.Around(Festivals.Interlude));
        _game.Change(static player => player.Grant(new Profile.Reward(Gems, LootItemType.Currency, 100)));
        _now += TimeSpan.FromMinutes(minutes);
        _game.SyncClock();
        Assert.Equal(isSold, _game.Refusal(new PurchaseOfferRequest(Trunks.TideChest, OfferType.Gacha)) is null);
    }

    [Fact]
    public void Nothing_is_sold_that_the_shelf_does_not_show()
    {
        Card("first", price: 1, limit: 1, next: "second");
        Card("second", price: 1, limit: 1, isListed: false);
        Card("dear", price: 1_000_000, limit: 1);
        Card("for_money", price: 1, limit: 1).IapProductId = "product";
        Card("for_nothing", price: 0, limit: 1).CurrencyId = "";
        Card("later", price: 1, limit: 1).Gate2 = new() { Rank = new() { Unlock = 50 } };
        Card("for_vips", price: 1, limit: 1).Gate2 = new() { VipSubscription = new(VipStatus.Either) { Unlock = 1 } };
        Card("gone", price: 1, limit: 1).Gate2 = new() { Disabled = new() };
        Start(gold: 1000);
        foreach (var offer in new[] { "second", "dear", "for_money", "for_nothing", "later", "for_vips", "gone", "nowhere", "" }) Refuses(offer);
        Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new PurchaseOfferRequest("first", (OfferType)99)));

        _game.Send(new PurchaseOfferRequest("first", OfferType.Card));
        _game.Send(new PurchaseOfferRequest("second", OfferType.Card));
        _game.Change(player => player.Profile.VipInfo!.Active = true);
        _game.Send(new PurchaseOfferRequest("for_vips", OfferType.Card));
    }

    [Fact]
    public void Client_and_server_restock_at_the_same_time()
    {
        Card("ticket", price: 1, limit: 1);
        Pack("trunk", [], []).MaxSpins = 1;
        Start(gold: 1000);
        Buy();
        Assert.Equal((0, 0), Stock());
        _now += TimeSpan.FromHours(1);
        _game.Poll();
        Assert.Equal((1, 1), Stock());
        Buy();
        Refuses("ticket");
        Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new PurchaseOfferRequest("trunk", OfferType.Gacha)));

        void Buy()
        {
            _game.Send(new PurchaseOfferRequest("ticket", OfferType.Card));
            _game.Send(new PurchaseOfferRequest("trunk", OfferType.Gacha));
        }

        static (int, int) Stock() => (Offer("ticket").AvailableInventory, ConfigManager.Data.GachaOffers["trunk"].AvailableInventory);
    }

    [Fact]
    public void A_paid_restock_refills_what_restocks()
    {
        Card("ticket", price: 1, limit: 1);
        Card("once", price: 1, limit: 1).DoesNotRestock = true;
        Start(gold: 1000);
        foreach (var offer in new[] { "ticket", "once" }) _game.Send(new PurchaseOfferRequest(offer, OfferType.Card));
        var gems = Balance(Gems);
        _game.Send(new RestockStoreRequest(Shelf));
        Assert.Equal((gems - 5, 1, 0), (Balance(Gems), Offer("ticket").AvailableInventory, Offer("once").AvailableInventory));
        _game.Change(player => player.TryPay(Gems, player.AmountOf(Gems)));
        Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new RestockStoreRequest(Shelf)));
        Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new RestockStoreRequest("nowhere")));
    }

    [Fact]
    public void A_restock_of_full_shelves_costs_nothing()
    {
        Card("ticket", price: 1, limit: 1);
        Card("once", price: 1, limit: 1).DoesNotRestock = true;
        Start(gold: 1000);
        _game.Send(new PurchaseOfferRequest("once", OfferType.Card));
        var gems = Balance(Gems);
        Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new RestockStoreRequest(Shelf)));
        Assert.Equal(gems, Balance(Gems));
    }

    [Fact]
    public void Packs_draw_by_the_configured_weights()
    {
        _book.Rules.LootTables["common"] = new([new(3, new(Gold, LootItemType.Currency, 1)), new(1, new(Tickets, LootItemType.Currency, 1))]);
        _book.Rules.LootTables["star"] = new([new(1, new("r1_water_mage", LootItemType.Hero, 0)) { Highlight = true }]);
        foreach (var pack in new[] { "common", "star" }) _book.Data.GachaPacks[pack] = new(pack, "", "");
        Pack("trunk", ["common", "star"], [4, 1]);
        Start(gold: 100);

        _dice.Next(0, 2, 3, 1, 0);
        var rewards = _game.Send(new PurchaseOfferRequest("trunk", OfferType.Gacha)).Pack.Rewards!;
        Assert.Equal([Gold, Gold, Tickets, Gold], rewards.Take(4).Select(reward => reward.ItemId));
        Assert.True(rewards[4].HighlightReward);
        Assert.Equal("r1_water_mage", ProfileManager.Player.Heroes![rewards[4].ItemId].ConfigHeroId);
    }

    [Fact]
    public void A_loot_box_gives_each_reward_as_often_as_it_holds_it()
    {
        _book.Data.LootBoxes[Box] = Members.Complete(new LootBox { LootBoxId = Box });
        _book.Data.LootBoxes["next_box"] = Members.Complete(new LootBox { LootBoxId = "next_box", PrereqLootBoxId = Box });
        _book.Rules.LootBoxes[Box] = new([new("small", 3, new(Gold, LootItemType.Currency, 1)), new("main", 1, new(Tickets, LootItemType.Currency, 7))])
        {
            SkipGroup = "main"
        };
        _book.Rules.LootBoxes["next_box"] = new([new("small", 1, new(Gold, LootItemType.Currency, 1))]);
        var offer = Pack("draw", [], []);
        (offer.LootBoxId, offer.TotalLootBoxDraws) = (Box, 2);
        Start(gold: 100);
        Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new SkipLootBoxRequest(Box)));
        _dice.Next(3, 0);
        var rewards = _game.Send(new PurchaseOfferRequest("draw", OfferType.Gacha)).Pack.Rewards!;
        Assert.Equal([(Tickets, "main"), (Gold, "small")], rewards.Select(reward => (reward.ItemId, reward.LootBoxGroupId!)));
        Assert.Equal((2, true, LootBoxStatus.Locked), (State(Box).AllRemaining(), State(Box).SkipAvailable, State("next_box").Status));

        _game.Send(new PurchaseOfferRequest("draw", OfferType.Gacha));
        Assert.Equal((LootBoxStatus.Completed, LootBoxStatus.Active), (State(Box).Status, State("next_box").Status));
        Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new PurchaseOfferRequest("draw", OfferType.Gacha)));

        static LootBoxInfo State(string box) => ProfileManager.Player.LootBoxes![box];
    }

    [Fact]
    public void The_rest_of_the_last_loot_box_can_not_be_given_up()
    {
        Start(gold: 0);
        Assert.Equal((LootBoxStatus.Active, true), TakeBest("cabinet_1"));
        _game.Send(new SkipLootBoxRequest("cabinet_1"));
        Assert.Equal((LootBoxStatus.Active, false), TakeBest("cabinet_2"));
        Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new SkipLootBoxRequest("cabinet_2")));

        (LootBoxStatus, bool) TakeBest(string box)
        {
            _game.Change(player => LootBoxes.Leave(player, box, 0, static stock => stock.GroupId == "cabinet_main"));
            return (ProfileManager.Player.LootBoxes![box].Status, ProfileManager.Player.LootBoxes[box].SkipAvailable);
        }
    }

    [Fact]
    public void The_members_of_a_guild_draw_from_the_same_box_a_few_times_each()
    {
        StartWithGuildBox(limit: 2);
        Assert.Equal((LootBoxStatus.Locked, ErrorReason.RequestSpecific), (GuildBox.Status, RefusalOfDraw()));

        _game.Change(static player => Found(player));
        for (var i = 0; i < 2; i++) _game.Send(new PurchaseOfferRequest("draw", OfferType.Gacha));
        Assert.Equal((LootBoxStatus.Locked, ErrorReason.RequestSpecific), (GuildBox.Status, RefusalOfDraw()));
        _game.Server.Change(state => state.FindShared<Server.Guild>("lamps")!.LootBoxDraws.Clear());
        _game.Poll();
        Assert.Equal(3, GuildBox.AllRemaining());

        // The others have emptied it.
        _game.Server.Change(state => state.FindShared<Server.Guild>("lamps")!.LootBoxDraws[$"{Box}/small/{LootItemType.Currency}/{Gold}/1"] = 3);
        Assert.Equal(ErrorReason.LootBox_Unavailable, RefusalOfDraw());
        _game.Poll();
        Assert.Equal(LootBoxStatus.Completed, GuildBox.Status);
        _game.Send(new Protocol.Guild.GuildLeaveRequest());
        Assert.Equal(LootBoxStatus.Locked, GuildBox.Status);
    }

    [Fact]
    public void A_guilds_box_is_filled_again_after_a_player_has_seen_it_empty()
    {
        StartWithGuildBox(limit: 4);
        _game.Change(static player => Found(player));
        for (var left = 2; left >= 0; left--)
        {
            _game.Send(new PurchaseOfferRequest("draw", OfferType.Gacha));
            Assert.Equal((left == 0 ? LootBoxStatus.Completed : LootBoxStatus.Active, left), (GuildBox.Status, GuildBox.AllRemaining()));
        }
        _game.Poll();
        Assert.Equal((LootBoxStatus.Active, 3), (GuildBox.Status, GuildBox.AllRemaining()));
        // The fourth draw of the week is still the last one.
        Assert.Null(RefusalOfDraw());
        Assert.Equal((LootBoxStatus.Locked, 2), (GuildBox.Status, GuildBox.AllRemaining()));
    }

    [Fact]
    public void An_inbox_campaign_is_sold_once_until_it_is_over()
    {
        _book.Data.InboxCampaigns["pass"] = Members.Complete(new InboxCampaign { InboxCampaignId = "pass", TotalClaims = 1 });
        _book.Rules.CampaignSteps["pass"] = [new([new(Tickets, LootItemType.Currency, 1)], false)];
        (_book.Data.InboxCampaignOffers ??= [])["pass"] =
            Members.Complete(new InboxCampaignOffer { OfferId = "pass", InboxCampaignId = "pass", CurrencyId = Gold, CurrencyCost = 10 });
        List(OfferType.InboxCampaign, "pass");
        Start(gold: 100);
        for (var i = 0; i < 2; i++)
        {
            _game.Send(new PurchaseOfferRequest("pass", OfferType.InboxCampaign));
            Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new PurchaseOfferRequest("pass", OfferType.InboxCampaign)));
            Assert.Single(_game.Send(new ClaimInboxCampaignRequest("pass")).Rewards);
        }
    }

    private static LootBoxInfo GuildBox => ProfileManager.Player.LootBoxes![Box];

    private ErrorReason? RefusalOfDraw() => _game.Refusal(new PurchaseOfferRequest("draw", OfferType.Gacha));

    /// <summary>Starts with a box of three pieces, from which each member of a guild can draw a few times a week.</summary>
    private void StartWithGuildBox(int limit)
    {
        _book.Data.LootBoxes[Box] = Members.Complete(new LootBox { LootBoxId = Box, BoxType = LootBoxType.Guild, GuildMemberPurchaseLimit = limit });
        _book.Rules.LootBoxes[Box] = new([new("small", 3, new(Gold, LootItemType.Currency, 1))]);
        var offer = Pack("draw", [], []);
        (offer.LootBoxId, offer.TotalLootBoxDraws) = (Box, 1);
        Start(gold: 100);
    }

    private static void Found(Server.Player player) =>
        Membership.Create(player, new GuildInfo("lamps", DateTimeUTC.Epoc, "The Lamps", "", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []));

    private static CardOffer Offer(string id) => ConfigManager.Data.CardOffers[id];

    private static long Balance(string currency) => ProfileManager.Player.Currencies![currency].Amount;

    private void Refuses(string offer) => Assert.Equal(ErrorReason.RequestSpecific, _game.Refusal(new PurchaseOfferRequest(offer, OfferType.Card)));

    private void Start(long gold)
    {
        _game = new(options: new ServerOptions { Content = TestContent.Pack(_book), Random = _dice }, now: _now);
        _game.Server.Clock.Source = () => _now;
        _game.SignIn();
        _entered = _game.World.Enter();
        _game.Change(player => player.Grant(new Reward(Gold, LootItemType.Currency, gold)));
    }

    private CardOffer Card(string id, int price, int limit, string next = "", bool isListed = true)
    {
        if (isListed) List(OfferType.Card, id);
        return _book.Data.CardOffers[id] = Members.Complete(new CardOffer
        {
            CardOfferId = id, CurrencyId = Gold, CurrencyCost = price, MaxInventory = limit, UnlockCardOfferId = next,
            ProductType = LootItemType.Currency, ProductId = Tickets, ProductAmount = 2,
        });
    }

    private GachaOffer Pack(string id, List<string> packs, List<int> spins)
    {
        List(OfferType.Gacha, id);
        return _book.Data.GachaOffers[id] =
            Members.Complete(new GachaOffer { GachaOfferId = id, CurrencyId = Gold, CurrencyCost = 1, GachaPackIds = packs, GachaPackSpins = spins });
    }

    private void List(OfferType type, string id) =>
        _book.Data.StoreInventories[Shelf].Add(Members.Complete(new StoreInventoryItem { StoreId = Shelf, OfferType = type, OfferId = id }));

    /// <summary>Throws the numbers that a test has chosen, and 0 after them.</summary>
    private sealed class Dice : Random
    {
        private readonly Queue<int> _next = [];

        public void Next(params int[] numbers)
        {
            _next.Clear();
            foreach (var number in numbers) _next.Enqueue(number);
        }

        public override int Next(int maxValue) => Math.Min(_next.TryDequeue(out var number) ? number : 0, maxValue - 1);
    }
}
