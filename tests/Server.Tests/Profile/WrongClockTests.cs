using QV.Config;
using QV.Protocol;
using QV.Protocol.Guild;
using QV.Protocol.RB;
using QV.Protocol.Vip;
using QV.Server;

namespace QV.Tests;

/// <summary>The game's server runs on the player's machine, whose clock may be ahead for a while.</summary>
public sealed class WrongClockTests
{
    [Fact]
    public void Timers_started_while_the_clock_was_a_year_ahead_end_after_their_normal_duration()
    {
        var now = new DateTime(2027, 3, 3, 12, 0, 0, DateTimeKind.Utc);
        using var game = new TestGame(options: TestContent.Options, now: now);
        game.Server.Clock.Source = () => now;
        game.SignIn();
        using var entered = game.World.Enter();
        game.Change(player => player.Stats.Level = 5);

        now += TimeSpan.FromDays(366);
        game.Poll();
        PurchaseOfferRequest purse = new("purse", OfferType.Card);
        StartAllyMissionRequest errand = new("fetch_props", "bot_osric");
        game.Send(purse);
        game.Send(new VipActivateTrialRequest());
        Assert.Null(game.Refusal(errand));
        foreach (var campaign in ProfileManager.Player.InboxCampaignClaims!.Keys.ToArray()) game.Send(new ClaimInboxCampaignRequest(campaign));

        now -= TimeSpan.FromDays(366);
        game.Poll();
        now += TimeSpan.FromDays(1);
        Assert.Null(game.Refusal(purse));
        game.Send(new ClaimAllyMissionRequest("fetch_props", thankAlly: false));
        Assert.False(ProfileManager.Player.AllyMissions!["fetch_props"].InProgress);
        now += TimeSpan.FromDays(1);
        Assert.Null(game.Refusal(errand));
        now += TimeSpan.FromDays(2);
        game.Poll();
        Assert.False(ProfileManager.Player.VipInfo!.Active);
        Assert.All(ProfileManager.Player.InboxCampaignClaims.Keys.ToArray(),
            campaign => Assert.NotEmpty(game.Send(new ClaimInboxCampaignRequest(campaign)).Rewards));
    }

    /// <summary>Many machines start with an old date, and correct it a moment later.</summary>
    [Theory]
    [InlineData(366, 0)]
    [InlineData(0, -366)]
    public void A_pass_pays_each_night_although_the_clock_was_wrong_at_its_purchase_or_for_a_moment_afterwards(int daysAtPurchase, int daysAfterwards)
    {
        var start = new DateTime(2027, 3, 3, 20, 0, 0, DateTimeKind.Utc);
        var now = start.AddDays(daysAtPurchase);
        using var server = GameServer.Start(TestContent.Options with { Clock = new() { Source = () => now } });
        var id = server.Query(static game =>
        {
            var player = game.Create();
            player.Grant(new Profile.Reward("gold", LootItemType.Currency, 8000));
            new PurchaseItem().Handle(new() { CurrencyPayload = new("stagehand") }, player);
            return player.Id;
        });
        now = start.AddDays(daysAfterwards);
        server.Change(game => new PollSocialData().Handle(new(), game.Find(id)!));
        var tickets = Tickets();
        for (var night = 0; night < 10; night++)
        {
            now = start.AddDays(night).AddHours(night % 2);
            server.Change(game => new ClaimPurchasedItem().Handle(new("stagehand"), game.Find(id)!));
        }
        Assert.Equal(7, Tickets() - tickets);

        long Tickets() => server.Query(game => game.Find(id)!.AmountOf("raid_tickets"));
    }

    [Theory]
    [InlineData(-5)]
    [InlineData(-20)]
    public void Raid_bosses_and_trials_keep_their_time_if_the_clock_was_behind_for_a_moment(int hours)
    {
        var now = new DateTime(2026, 1, 5, 15, 0, 0, DateTimeKind.Utc);
        using var server = GameServer.Start(TestContent.Options with { Clock = new() { Source = () => now } });
        var id = server.Query(static game =>
        {
            var player = game.Create();
            player.Stats.Level = 30;
            player.StartVipTrial();
            return player.Id;
        });
        var before = FindEnds();
        Assert.True(before.Count > 1);
        now = now.AddHours(hours);
        FindEnds();
        now = now.AddHours(-hours);
        var after = FindEnds();
        Assert.All(before, end => Assert.Equal(end.Value, after.GetValueOrDefault(end.Key)));

        Dictionary<string, DateTime> FindEnds() => server.Query(game =>
        {
            var player = game.Find(id)!;
            new ListRaidBosses().Handle(new(), player);
            var ends = player.Profile.RaidBosses!.ToDictionary(static boss => boss.Id, static boss => boss.EscapeTime.ToDateTime());
            ends["trial"] = player.Profile.VipInfo!.EndTime!.ToDateTime();
            return ends;
        });
    }

    [Fact]
    public void Times_of_raid_bosses_and_messages_are_corrected_if_the_clock_was_ahead()
    {
        var now = new DateTime(2026, 1, 10, 12, 0, 0, DateTimeKind.Utc);
        using var game = new TestGame(options: TestContent.Options, now: now);
        game.Server.Clock.Source = () => now;
        game.SignIn();
        using var entered = game.World.Enter();
        game.Change(static player => player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1));

        now += TimeSpan.FromDays(364);
        game.SignIn();
        game.Send(new RBListRequest());
        for (var i = 0; i < ConfigManager.Data.GuildSettings.MaxChatDisplayHistory; i++) game.Send(new GuildChatPostRequest($"message {i}", $"old {i}"));
        var next = Bosses().ToDictionary(static boss => boss.Id);
        Assert.NotEmpty(next);

        now -= TimeSpan.FromDays(364);
        game.SignIn();
        game.Send(new GuildChatPostRequest("back again", "new"));
        game.Change(static player => Assert.Contains(player.FindGuild()!.Chat, static line => line.Id == "new"));
        game.Send(new RBListRequest());
        Assert.All(Bosses(), boss => Assert.InRange(boss.EscapeTime.ToDateTime(), now, now.AddSeconds(boss.ConfigRaidBoss!.LifespanSeconds)));
        now += TimeSpan.FromDays(7);
        game.SignIn();
        game.Send(new RBListRequest());
        Assert.NotEmpty(Bosses());
        Assert.DoesNotContain(Bosses(), boss => next.ContainsKey(boss.Id));

        static IEnumerable<Profile.RaidBoss> Bosses() => ProfileManager.Player.RaidBosses!;
    }
}
