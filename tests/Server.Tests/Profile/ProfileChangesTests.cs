using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.BC;
using QV.Protocol.Guild;
using QV.Protocol.GuildWar;
using QV.Protocol.RB;
using QV.Protocol.Vip;
using QV.Server;
using QV.Wire;
using Player = QV.Profile.Player;

namespace QV.Tests;

/// <summary>Responses bring only the members that have changed. Together they must give the profile that the server has.</summary>
public sealed class ProfileChangesTests
{
    private const string House = "house_btns";

    /// <summary>A Saturday, with a guild war and raid bosses.</summary>
    private static readonly DateTime Saturday = new(2026, 1, 10, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Chats have their own updates, and news about dust is for one response.</summary>
    private static readonly string[] Apart =
        [nameof(Player.GuildChatMessages), nameof(Player.GuildChatMessagesIncremental), nameof(Player.HasAutoDustToShow)];

    private static Player Me => ProfileManager.Player;

    [Fact]
    public void A_handler_that_sets_a_member_to_null_fails_with_the_advice_to_empty_it()
    {
        using var game = TestGame.Start();
        game.Change(static player => player.Profile.Bio = new("", "Hello", InvitationType.Allow));
        var error = Assert.Throws<InvalidOperationException>(() => game.Change(static player => player.Profile.Bio = null));
        Assert.Contains("Bio was set to null", error.Message, StringComparison.Ordinal);
    }

    [Fact]
    public void After_each_request_the_game_has_the_profile_of_the_server()
    {
        using var game = new TestGame(now: Saturday);
        using var entered = game.World.Enter();
        game.SignIn();
        game.Change(static player =>
        {
            var config = player.Game.Config;
            player.Grant(new Reward(config.Settings.XpCurrencyId, LootItemType.Currency, 100_000));
            foreach (var id in config.Currencies.Keys) player.Grant(new Reward(id, LootItemType.Currency, 1_000));
            foreach (var id in config.Catalysts.Keys) player.Grant(new Reward(id, LootItemType.Catalyst, 50));
            foreach (var id in config.Scrolls.Keys) player.Grant(new Reward(id, LootItemType.Scroll, 5));
            foreach (var id in config.Relics.Keys) player.Grant(new Reward(id, LootItemType.Relic, 0));
            foreach (var id in player.Heroes.Values.Select(static hero => hero.ConfigHeroId).ToList()) player.Grant(new Reward(id, LootItemType.Hero, 5));
            player.Grant(new Reward("prop_crate", LootItemType.Crate, 1));
            player.Grant(new Reward("bouquet", LootItemType.Gift, 30));
            player.SendLetter("guild-kicked", [new("gold", LootItemType.Currency, 1)], "");
        });
        foreach (var request in Play(game)) AssertSame(game, request);
    }

    private static IEnumerable<string> Play(TestGame game)
    {
        var leader = Me.LeaderHeroId!;
        var spare = Me.Heroes!.Values.First(hero => hero.HeroId != leader && hero.ConfigHeroId == Me.Heroes[leader].ConfigHeroId).HeroId;
        yield return Send(new ProfileClaimRankUpRequest());
        yield return Send(new VipActivateTrialRequest());
        yield return Send(new ClaimInboxMessageRequest(Me.InboxMessages![0].Id));
        yield return Send(new CrateRedeemRequest());
        yield return Send(new UpgradeHeroMaxRequest());
        yield return Send(new AwakenRequest(leader, spare));
        yield return Send(new FusionRequest(leader, [Me.Heroes.Keys.Last()], []));
        yield return Send(new RelicFusionRequest(Me.Relics!.Keys.First(), [Me.Relics.Keys.Last()]));
        yield return Send(new GroupSellRelicRequest([Me.Relics.Keys.Last()]));
        yield return Send(new GroupSellScrollRequest([Me.Scrolls!.Keys.First()], [5]));
        yield return Send(new ForgeCraftRequest("make_thread_gold"));
        yield return Send(new PurchaseOfferRequest("name_tag", OfferType.Card));
        yield return Send(new PlayerDisplayChangeRequest("Juliet"));
        game.Win("moonlit_meadow_1");
        yield return "a victory";
        game.Begin("moonlit_meadow_2");
        yield return "a mission";
        yield return Send(new BCSpendRequest("gems"));
        yield return Send(new GroupSellHeroRequest([leader]));
        yield return Send(new GuildJoinRequest(House));
        yield return Send(new SendGiftsRequest("bouquet", new() { [Me.GuildMembers![0].GamerId] = 30 }));
        yield return Send(new PollSocialDataRequest());
        yield return Send(new GuildWarSetTeamRequest([.. Me.Heroes.Keys.Take(3)], []));
        yield return Send(new RBListRequest());
        yield return Send(new RBBattleStartRequest(Me.RaidBosses![0].Id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 });
        yield return Send(new QuestClaimAllRequest([.. Me.Quests!.Keys]));
        yield return Send(new GuildLeaveRequest());

        string Send<T>(IRequest<T> request) where T : Wire.Record, new()
        {
            Assert.Null(game.Refusal(request));
            return request.Path;
        }
    }

    private static void AssertSame(TestGame game, string request)
    {
        var stored = game.Server.Query(static state => state.Find(Me.BasicInfo!.GamerId)!.Profile);
        foreach (var member in Player.StaticShape.Fields.Select(static field => field.Member).Except(Apart))
            Assert.True(Write(stored, member).SequenceEqual(Write(Me, member)), $"after {request}, {member} differs");

        static byte[] Write(Player player, string member)
        {
            using var protocol = new TTinyProtocol();
            new Player { [member] = player[member] }.Write(protocol);
            return protocol.Written.ToArray();
        }
    }
}
