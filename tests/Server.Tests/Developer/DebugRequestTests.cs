using System.Reflection;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Debug;
using QV.Server;
using QV.Wire;

namespace QV.Tests;

public sealed class DebugRequestTests
{
    /// <summary>The requests that need values. All others are empty.</summary>
    private static IEnumerable<IRequest> Samples(TestGame game)
    {
        using var entered = game.World.Enter();
        var (data, player) = (ConfigManager.Data, ProfileManager.Player);
        var war = data.GuildWarActivities.Keys.First();
        var box = data.LootBoxes.Values.First(static box => box.BoxType == LootBoxType.Solo && box.PrereqLootBoxId == "").LootBoxId;
        var quest = player.Quests!.First(static quest => quest.Value.Status == QuestStatus.Active).Key;
        var bucket = data.TestBuckets.Keys.First();
        var campaign = data.InboxCampaigns.Keys.First();
        return
        [
            // Joins a guild, which other requests need.
            new GuildWarResetMatchRequest(war), new GuildWarReplenishAttacksRequest(war), new GuildWarEndMatchInOneMinuteRequest(war),
            new GuildWarEndMatchNowRequest(war), new GuildWarResetSeasonResultViewedRequest(war), new GuildWarResetSeasonRequest(war),
            new SendTestSystemChatRequest(),
            new AddTestBucketRequest(bucket), new RemoveTestBucketRequest(bucket), new EvalGatesRequest([new() { NoOp = new() }]),
            new DrawLootBoxRequest(box, 2), new SetLootBoxSkipGroupAmountRequest(box, 1), new SetLootBoxAllGroupAmountRequest(box, 1),
            new QV.Protocol.Debug.SkipLootBoxRequest(box), new GiveCurrencyRequest("gold", -1_000_000),
            new GiveInboxGiftRequest(data.DebugInboxGifts!.Keys.First()),
            new InboxCampaignResetClaimRequest { InboxCampaignId = campaign }, new WriteDataRequest("key", 1000), new ReadDataRequest("key"),
            new ResetCurrenciesRequest([LootItemType.Currency, LootItemType.Relic, LootItemType.Scroll, LootItemType.Gift, LootItemType.Catalyst]),
            new ResetQuestRequest(quest), new SetQuestProgressRequest(quest, 0), new SetQuestCompletedRequest(quest), new StartAtQuestRequest(quest),
            new SendTestPushNotificationRequest { GoogleRegistrationId = "device" }, new SetGlobalTimeTravelRequest(0),
            new SetInactiveRequest(DateTimeUTC.FromDateTime(DateTime.UtcNow.AddDays(-3))), new SetSimulatedLatencyRequest(0),
            DebugTeamRequests.Create("Team", ["r2_fire_warden/10", "r2_fire_warden/10"], ["opera_glasses/1"]),
            new SpawnRaidBossRequest(data.RaidBosses.Keys.First(), 1), new VipAddLevelRequest(1), new VipAddXpRequest(20),
            new VipDebugRemoveSubscriptionReceiptRequest(preview: true),
        ];
    }

    /// <summary>Those whose purpose is an error, or that can't succeed for a new player.</summary>
    private static readonly HashSet<Type> Others =
        [typeof(ResetAccountRequest), typeof(SimulateErrorRequest), typeof(GuildWarResetMatchResultViewedRequest)];

    private static IEnumerable<IRequest> AllRequests(TestGame game)
    {
        var samples = Samples(game).ToList();
        var rest = typeof(GiveHeroesRequest).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(IRequest)) && type.Namespace == typeof(GiveHeroesRequest).Namespace && !Others.Contains(type))
            .Where(type => !samples.Exists(sample => sample.GetType() == type));
        return [.. samples, .. rest.Select(static type => (IRequest)Activator.CreateInstance(type)!)];
    }

    private static ErrorReason? Send(TestGame game, IRequest request) => (ErrorReason?)typeof(TestGame).GetMethod(nameof(TestGame.Refusal))!
        .MakeGenericMethod(request.GetType().GetInterfaces().First(static type => type.IsGenericType).GetGenericArguments()[0])
        .Invoke(game, BindingFlags.DoNotWrapExceptions, null, [request], null);

    [Fact]
    public void Developer_servers_handle_every_request_of_the_developers_page()
    {
        using var game = TestGame.Start();
        List<string> refused = [];
        foreach (var request in AllRequests(game))
        {
            if (Send(game, request) is { } reason) refused.Add($"{request.Path}: {reason}");
            // The profile can still be linked with the content.
            game.Change(static player => player.Link());
        }
        Assert.Empty(refused);
        Assert.Empty(game.Errors());
    }

    [Fact]
    public void Normal_servers_refuse_every_request_for_developers_and_change_nothing()
    {
        using var server = GameServer.Start(TestContent.Options with { IsDeveloper = false });
        using var game = TestGame.Start(server);
        string id;
        using (game.World.Enter()) id = ProfileManager.Player.BasicInfo!.GamerId;
        long Revision() => server.Query(state => state.Find(id)!.Profile.BasicInfo!.Revision);
        var before = Revision();
        Assert.All(AllRequests(game), request => Assert.Equal(ErrorReason.RequestSpecific, Send(game, request)));
        Assert.Equal(before, Revision());
    }

    [Theory]
    [InlineData("mana pudding", 5)]
    [InlineData("", 5)]
    public void Unknown_currencies_are_refused(string currency, int amount)
    {
        using var game = TestGame.Start();
        Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(new GiveCurrencyRequest(currency, amount)));
    }

    [Fact]
    public void Maximum_currencies_fill_balances_with_and_without_a_limit()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        game.Send(new DepleteStaminaRequest());
        game.Send(new MaxOutCurrenciesRequest());
        Assert.Equal((ProfileManager.Player.Currencies!["stamina"].Max, 1_000_000), (game.AmountOf("stamina"), game.AmountOf("gold")));
    }

    [Fact]
    public void Unlocked_missions_open_every_chapter()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        game.Send(new UnlockAllMissionsRequest());
        Assert.All(ConfigManager.Data.Worlds.Keys, static world => Assert.True(ProfileManager.Player.IsWorldCompleted(world), world));
    }

    [Fact]
    public void A_team_can_have_a_hero_twice()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        for (var time = 0; time < 2; time++)
        {
            game.Send(DebugTeamRequests.Create("Twins", ["r2_fire_warden/10", "r2_fire_warden/10"], []));
            var team = ProfileManager.Player.TeamGroups![0].Teams[0].HeroIds;
            Assert.Equal(2, team.Where(static id => id != ProfileConstants.EmptyString).Distinct().Count());
        }
        // The second request has used the heroes of the first one.
        Assert.Equal(2, ProfileManager.Player.Heroes!.Values.Count(static hero => hero is { ConfigHeroId: "r2_fire_warden", Level: 9 }));
    }

    [Fact]
    public void Several_playtesters_can_begin_without_a_name()
    {
        using var server = GameServer.Start(TestContent.Options);
        using var first = TestGame.Start(server);
        using var second = TestGame.Start(server);
        foreach (var game in new[] { first, second })
        {
            using var entered = game.World.Enter();
            game.Send(new LevelUpRequest { NumberOfLevels = 5 });
            game.Send(new ResetPlaytestGameStateRequest());
            Assert.Equal((" ", 0), (ProfileManager.Player.BasicInfo!.Display, ProfileManager.Player.Stats!.Level));
        }
        first.Send(new PlayerDisplayChangeRequest("FirstTester"));
        Assert.NotNull(server.Query(static state => state.FindByName("FirstTester")));
    }
}
