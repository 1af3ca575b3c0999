using System.Text;
using QV.Config;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

/// <summary>Tests the server's own billing service, and what its receipts are worth.</summary>
public sealed class ReceiptTests : IDisposable
{
    private const string Gems = "gems", SmallGems = "vantorial.gems_20", Pass = "thirty_nights", Seat = "royal_seat", Account = "a drawer with a key";

    private readonly GameServer _server = GameServer.Start(TestContent.Options);
    private readonly List<TestGame> _games = [];
    private DateTime _now = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    public ReceiptTests() => _server.Clock.Source = () => _now;

    public void Dispose()
    {
        foreach (var game in _games) game.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void A_paid_order_is_granted_once_to_whoever_redeems_it_first()
    {
        var (mine, yours) = (SignIn(), SignIn());
        var (order, gems) = (Buy(mine, SmallGems), mine.AmountOf(Gems));
        Assert.Equal(BillingOutcome.AlreadyOwned, Ask(mine, SmallGems).Outcome);
        Assert.Equal(20, Redeem(mine, order).Pack.Rewards!.Single().ItemAmount);
        Assert.Equal(ErrorReason.IAP_ReceiptInvalid, mine.Refusal(RequestOf(order)));
        Assert.Equal(ErrorReason.IAP_ReceiptInvalid, yours.Refusal(RequestOf(order)));
        Assert.Equal(gems + 20, mine.AmountOf(Gems));

        Consume(mine, order);
        Assert.NotEqual(order.OrderId, Buy(mine, SmallGems).OrderId);
    }

    /// <summary>A wrong signature, or a product that the release no longer sells, must not use up what was paid.</summary>
    [Fact]
    public void A_refused_receipt_stays_worth_its_price()
    {
        var game = SignIn();
        var order = Buy(game, SmallGems);
        var bytes = Encoding.UTF8.GetBytes(order.Receipt);
        bytes[20] ^= 1;
        foreach (var (text, signature) in new[] { (Encoding.UTF8.GetString(bytes), order.Signature), (order.Receipt, "no base 64!"),
            (order.Receipt, ""), ("{}", order.Signature) })
            Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(new PurchaseIAPRequest { GooglePayload = new(text, signature) }));
        Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(new PurchaseIAPRequest()));
        Redeem(game, order);
    }

    /// <summary>The offer may be sold out, or the request may name another one: what was paid is granted.</summary>
    [Fact]
    public void What_is_paid_is_granted_whatever_the_request_says()
    {
        var game = SignIn();
        var gems = game.AmountOf(Gems);
        for (var i = 0; i < 2; i++)
        {
            var order = Buy(game, "vantorial.welcome_trunk");
            var request = RequestOf(order);
            request.OfferId = "gems_500";
            Assert.Equal(["r2_water_warden", Gems],
                game.Send(request).Pack.Rewards!.Select(reward => reward.ItemType == LootItemType.Hero
                ? Profile(game).Heroes![reward.ItemId].ConfigHeroId : reward.ItemId));
            Consume(game, order);
        }
        Assert.Equal((2, gems + 60), (Profile(game).GachaOffersPurchased!["welcome_trunk"], game.AmountOf(Gems)));
    }

    [Fact]
    public void A_pass_pays_once_a_day_and_missed_days_are_lost()
    {
        var game = SignIn();
        var gems = game.AmountOf(Gems);
        game.Send(RequestOf(Buy(game, $"vantorial.{Pass}")));
        List<int> left = [];
        foreach (var day in new[] { 0, 0, 1, 4, 4, 29, 30 })
        {
            _now = new DateTime(2027, 3, 1, 13, 0, 0, DateTimeKind.Utc).AddDays(day);
            game.Send(new ClaimPurchasedItemRequest(Pass));
            left.Add(Profile(game).RecurringProducts![Pass].RemainingClaims);
        }
        Assert.Equal([29, 29, 28, 25, 25, 0, 0], left);
        Assert.Equal(gems + 4 * 6, game.AmountOf(Gems));
    }

    /// <summary>For example on two computers.</summary>
    [Fact]
    public void Who_pays_twice_for_a_pass_or_a_series_of_gifts_gets_both()
    {
        var game = SignIn();
        for (var time = 0; time < 2; time++) Pay(Pass);
        Assert.Equal(60, Profile(game).RecurringProducts![Pass].RemainingClaims);

        Pay("suppers");
        game.Send(new ClaimInboxCampaignRequest("suppers"));
        var stamina = game.AmountOf("stamina");
        Pay("suppers");
        // The rest of the first series. Its last gift is three times as large.
        Assert.Equal(stamina + 8 * 20, game.AmountOf("stamina"));

        void Pay(string product)
        {
            var order = Buy(game, $"vantorial.{product}");
            game.Send(RequestOf(order));
            Consume(game, order);
        }
    }

    [Fact]
    public void Who_comes_every_evening_gets_every_gift_that_he_has_bought()
    {
        const string campaign = "bouquet_pass";
        var game = SignIn();
        game.Send(RequestOf(Buy(game, $"vantorial.{Pass}")));
        game.Change(static player => player.Grant(new Profile.Reward(campaign, LootItemType.InboxCampaign, 1)));
        var (start, gems) = (_now, game.AmountOf(Gems));
        for (var day = 0; day < 10; day++)
        {
            // Sometimes an hour earlier than the day before.
            _now = start.AddDays(day).AddHours(day % 2 == 0 ? 0.5 : -0.5);
            game.SignIn();
            game.Send(new ClaimPurchasedItemRequest(Pass));
            game.Send(new ClaimInboxCampaignRequest(campaign));
        }
        // The last gift of the campaign is three times as large.
        Assert.Equal(gems + 10 * 6 + 12 * 5, game.AmountOf(Gems));
    }

    [Fact]
    public void A_subscription_belongs_to_the_player_who_redeemed_it()
    {
        var (mine, yours) = (SignIn(), SignIn());
        var order = Buy(mine, $"vantorial.{Seat}");
        Assert.Equal("applause", mine.Send(OfferOf(order)).Rewards.Single().Reward.Id);
        Assert.True(Profile(mine).VipInfo!.Active);
        Assert.Empty(mine.Send(OfferOf(order)).Rewards);
        Assert.Equal(100, mine.AmountOf("applause"));
        Assert.Equal(order.OrderId, Orders(yours, withSubscriptions: true).Single().OrderId);
        Assert.Equal(ErrorReason.IAP_ReceiptInvalid, yours.Refusal(OfferOf(order)));
        Assert.False(Profile(yours).VipInfo!.Active);
        Assert.Empty(Orders(yours, withSubscriptions: false));

        _now += TimeSpan.FromDays(31);
        mine.SignIn();
        Assert.Equal((false, true), (Profile(mine).VipInfo!.Active, Profile(mine).VipInfo!.DisplayLapsed));
        mine.Send(OfferOf(Buy(mine, $"vantorial.{Seat}")));
        Assert.True(Profile(mine).VipInfo!.Active);

        yours.SignIn();
        Assert.Equal(BillingOutcome.AlreadyOwned, Ask(yours, $"vantorial.{Seat}").Outcome);
        mine.Send(new DeleteAccountRequest());
        yours.Send(OfferOf(Buy(yours, $"vantorial.{Seat}")));
        Assert.True(Profile(yours).VipInfo!.Active);
    }

    [Fact]
    public void A_subscription_that_never_arrived_waits_for_a_year_and_then_lasts_its_whole_time()
    {
        var game = SignIn();
        var first = Buy(game, $"vantorial.{Seat}");
        _now += TimeSpan.FromDays(400);
        game.SignIn();
        Assert.Equal(BillingOutcome.AlreadyOwned, Ask(game, $"vantorial.{Seat}").Outcome);
        var order = Orders(game, withSubscriptions: true).Single();
        Assert.Equal(first.OrderId, order.OrderId);
        Assert.Equal("applause", game.Send(OfferOf(order)).Rewards.Single().Reward.Id);
        foreach (var days in new[] { 29, 2 })
        {
            _now += TimeSpan.FromDays(days);
            game.SignIn();
            Assert.Equal(days == 29, Profile(game).VipInfo!.Active);
            Assert.Equal(days == 29 ? 1 : 0, Orders(game, withSubscriptions: true).Count);
        }
    }

    [Fact]
    public void An_older_receipt_does_not_shorten_a_subscription()
    {
        var game = SignIn();
        var older = Buy(game, $"vantorial.{Seat}");
        _now += TimeSpan.FromDays(10);
        game.SignIn();
        game.Send(OfferOf(game.Send(new BillingPurchaseRequest("another drawer", $"vantorial.{Seat}", "", 0)).Order!));
        var end = Profile(game).VipInfo!.EndTime;
        game.Send(OfferOf(older));
        Assert.Equal((_now.AddDays(30), end), (Profile(game).VipInfo!.EndTime!.ToDateTime(), Profile(game).VipInfo!.EndTime));
    }

    [Fact]
    public void Only_servers_for_developers_grant_products_for_nothing()
    {
        var request = new PurchaseItemRequest { EditorPayload = new("gems_20") };
        Assert.Equal(20, SignIn().Send(request).Rewards.Single().Amount);
        using var game = new TestGame(options: TestContent.Options with { IsDeveloper = false });
        game.SignIn();
        Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(request));
    }

    [Fact]
    public void A_product_for_gold_is_sold_once_at_a_time()
    {
        var game = SignIn();
        game.Change(player => player.Grant(new Profile.Reward("gold", LootItemType.Currency, 20_000)));
        var (gold, request) = (game.AmountOf("gold"), new PurchaseItemRequest { CurrencyPayload = new("stagehand") });
        game.Send(request);
        Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(request));
        Assert.Equal(gold - 8000, game.AmountOf("gold"));
        Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(new PurchaseItemRequest { CurrencyPayload = new("gems_20") }));
    }

    [Fact]
    public void What_was_bought_while_the_clock_was_a_year_ahead_arrives_and_the_allowance_grows_again()
    {
        using var game = new TestGame(options: TestContent.Options with { IsDeveloper = false }, now: _now);
        game.Server.Clock.Source = () => _now;
        _now += TimeSpan.FromDays(366);
        game.SignIn();
        Buy(game, "vantorial.gems_110");
        _now -= TimeSpan.FromDays(366);
        game.SignIn();
        Redeem(game, Orders(game, withSubscriptions: false).Single());
        var left = Allowance();
        _now += TimeSpan.FromDays(8);
        game.SignIn();
        Assert.Equal(left + 500, Allowance());

        int Allowance() => game.Send(new BillingProductsRequest(Account)).Allowance;
    }

    [Fact]
    public void The_allowance_grows_by_five_a_week_up_to_twenty()
    {
        using var game = new TestGame(options: TestContent.Options with { IsDeveloper = false }, now: _now);
        game.Server.Clock.Source = () => _now;
        game.SignIn();
        Assert.Equal(500, Allowance());
        Assert.Equal(BillingOutcome.OverAllowance, Ask(game, "vantorial.gems_240").Outcome);
        Consume(game, Buy(game, "vantorial.gems_110"));
        Assert.Equal((BillingOutcome.OverAllowance, 1), (Ask(game, SmallGems).Outcome, Allowance()));
        _now += TimeSpan.FromDays(7.5);
        game.SignIn();
        Assert.Equal(501, Allowance());
        // A purchase in the middle of a week doesn't delay the next one.
        Buy(game, "vantorial.gems_110");
        _now += TimeSpan.FromDays(6.8);
        game.SignIn();
        Assert.Equal(502, Allowance());
        _now += TimeSpan.FromDays(300);
        game.SignIn();
        Assert.Equal(2000, Allowance());

        int Allowance() => game.Send(new BillingProductsRequest(Account)).Allowance;
    }

    /// <summary>Negative days: the clock was ahead when the player began.</summary>
    [Theory]
    [InlineData(6, 500)]
    [InlineData(8, 1000)]
    [InlineData(400, 2000)]
    [InlineData(-400, 500)]
    public void The_allowance_grows_from_the_first_day_on_without_a_purchase(int days, int cents)
    {
        using var game = new TestGame(options: TestContent.Options with { IsDeveloper = false }, now: _now);
        game.Server.Clock.Source = () => _now;
        game.SignIn();
        _now += TimeSpan.FromDays(days);
        game.SignIn();
        Assert.Equal(cents, game.Send(new BillingProductsRequest(Account)).Allowance);
    }

    /// <summary>The account and the player have an allowance each, which grow on the same days.</summary>
    [Fact]
    public void A_late_first_purchase_does_not_delay_the_next_allowance()
    {
        using var game = new TestGame(options: TestContent.Options with { IsDeveloper = false }, now: _now);
        game.Server.Clock.Source = () => _now;
        game.SignIn();
        _now += TimeSpan.FromDays(26);
        game.SignIn();
        Redeem(game, Buy(game, "vantorial.gems_500"));
        _now += TimeSpan.FromDays(3);
        game.SignIn();
        Assert.Equal(501, game.Send(new BillingProductsRequest(Account)).Allowance);
    }

    [Fact]
    public async Task Two_windows_that_buy_at_the_same_time_get_each_thing_once()
    {
        using var first = new TestGame(_server, now: _now, device: "mine");
        using var second = new TestGame(_server, now: _now, device: "mine");
        first.SignIn();
        second.SignIn();
        // Each sign-in ends the session before.
        first.Transport.ActiveSession = second.Transport.ActiveSession;
        first.Change(player => player.Grant(new Profile.Reward("gold", LootItemType.Currency, 100_000)));
        var (gems, gold) = (first.AmountOf(Gems), first.AmountOf("gold"));
        var orders = Enumerable.Range(0, 20).Select(i => first.Send(new BillingPurchaseRequest($"drawer {i}", SmallGems, "", 0)).Order!).ToList();
        var refusals = await Task.WhenAll(new[] { first, second }.Select(game => Task.Run(() =>
            orders.ConvertAll(order => game.Refusal(RequestOf(order)))
                .Append(game.Refusal(new PurchaseItemRequest { CurrencyPayload = new("stagehand") })).Count(static reason => reason is not null))));
        Assert.Equal(21, refusals.Sum());
        Assert.Equal((gems + 20 * 20, gold - 8000), (first.AmountOf(Gems), first.AmountOf("gold")));
    }

    /// <summary>Anybody can invent accounts and players, but nobody can collect their allowances.</summary>
    [Fact]
    public void Orders_of_invented_accounts_wait_until_the_player_may_redeem_them()
    {
        using var server = GameServer.Start(TestContent.Options with { IsDeveloper = false });
        server.Clock.Source = () => _now;
        using var game = TestGame.Start(server);
        var gems = game.AmountOf(Gems);
        var orders = server.Query(static state => Enumerable.Range(0, 6)
            .Select(i => new BuyBillingProduct().Handle(new($"drawer {i}", "vantorial.gems_110", "", 0), state.Create()).Order!).ToList());
        Assert.Equal([null, null, null, null, ErrorReason.RequestSpecific, ErrorReason.RequestSpecific],
            orders.Select(order => game.Refusal(RequestOf(order))));
        Assert.Equal(BillingOutcome.OverAllowance, Ask(game, SmallGems).Outcome);
        _now += TimeSpan.FromDays(7.5);
        game.SignIn();
        Assert.Equal([null, ErrorReason.RequestSpecific], orders[4..].Select(order => game.Refusal(RequestOf(order))));
        Assert.Equal(gems + 5 * 110, game.AmountOf(Gems));
    }

    /// <summary>Five players forge, repeat, swap and delay their receipts at random.</summary>
    [Fact]
    public void No_order_is_granted_twice_and_none_is_lost() => _server.Change(state =>
    {
        const int Requests = 1000;
        var (random, orders, granted) = (new Random(34), new List<BillingOrder>(), new HashSet<string>());
        var players = Enumerable.Range(0, 5).Select(_ => state.Create()).ToList();
        var before = players.Sum(static player => player.AmountOf(Gems));
        for (var i = 0; i < Requests; i++)
        {
            // Each order has an account of its own, so that nothing has to be consumed first.
            if (orders.Count == 0 || random.Next(4) == 0) orders.Add(new BuyBillingProduct().Handle(new($"drawer {i}", SmallGems, "", 0), players[0]).Order!);
            var (order, other) = (orders[random.Next(orders.Count)], orders[random.Next(orders.Count)]);
            var isForged = random.Next(3) == 0 && order != other;
            var reason = Redeem(players[random.Next(players.Count)], order.Receipt, isForged ? other.Signature : order.Signature);
            Assert.Equal(isForged ? ErrorReason.RequestSpecific : granted.Contains(order.OrderId) ? ErrorReason.IAP_ReceiptInvalid : null, reason);
            if (reason is null) granted.Add(order.OrderId);
        }
        foreach (var order in orders) Assert.Equal(granted.Contains(order.OrderId) ? ErrorReason.IAP_ReceiptInvalid
            : null, Redeem(players[0], order.Receipt, order.Signature));
        Assert.Equal(before + orders.Count * 20, players.Sum(static player => player.AmountOf(Gems)));

        static ErrorReason? Redeem(Player player, string receipt, string signature)
        {
            try { new RedeemOffer().Handle(new() { GooglePayload = new(receipt, signature) }, player); }
            catch (Refusal refusal) { return refusal.Error.ErrorReason; }
            return null;
        }
    });

    private TestGame SignIn()
    {
        var game = new TestGame(_server, now: _now);
        _games.Add(game);
        game.SignIn();
        return game;
    }

    private static Profile.Player Profile(TestGame game)
    {
        using var entered = game.World.Enter();
        return ProfileManager.Player;
    }

    private static BillingPurchaseResponse Ask(TestGame game, string product) =>
        game.Send(new BillingPurchaseRequest(Account, product, Guid.NewGuid().ToString(), 0));
    private static BillingOrder Buy(TestGame game, string product) => Ask(game, product).Order!;
    private static List<BillingOrder> Orders(TestGame game, bool withSubscriptions) => game.Send(new BillingOrdersRequest(Account, withSubscriptions)).Orders;
    private static void Consume(TestGame game, BillingOrder order) => game.Send(new BillingConsumeRequest(Account, order.OrderId));
    private static PurchaseIAPRequest RequestOf(BillingOrder order) => new() { GooglePayload = new(order.Receipt, order.Signature) };
    private static StoreBuyOfferRequest OfferOf(BillingOrder order) => new(Seat) { GooglePayload = new(order.Receipt, order.Signature) };
    private static PurchaseIAPResponse Redeem(TestGame game, BillingOrder order) => game.Send(RequestOf(order));
}
