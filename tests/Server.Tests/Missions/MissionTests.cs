using QV.Protocol;
using QV.Protocol.POW;
using QV.Server;

namespace QV.Tests;

/// <summary>Tests starting and ending missions, with valid and with forged ledgers.</summary>
public sealed class MissionTests
{
    private const string First = "moonlit_meadow_1", Second = "moonlit_meadow_2";

    [Fact]
    public void A_victory_pays_once_and_opens_the_next_mission()
    {
        using var game = TestGame.Start();
        Assert.False(IsOpen(game, Second));
        var stamina = game.AmountOf("stamina");

        var battle = game.Begin(First);
        Assert.True(game.AmountOf("stamina") < stamina);
        var (gold, gems) = (game.AmountOf("gold"), game.AmountOf("gems"));
        Win(game, battle);
        var drops = battle.MissionWaves.SelectMany(wave => wave.Enemies).SelectMany(enemy => enemy.Rewards).Where(reward => reward.Id == "gold")
            .Sum(reward => reward.Amount);
        Assert.Equal((gold + drops, gems + 5), (game.AmountOf("gold"), game.AmountOf("gems")));

        Win(game, battle);
        Assert.Equal(gold + drops, game.AmountOf("gold"));
        Assert.Equal(Second, game.Send(new StartMissionRequest(Second)).MissionId);
        // The bonus for the first victory is paid only once.
        Assert.Empty(game.Send(new StartMissionRequest(First)).FirstVictoryRewards!);
    }

    [Fact]
    public void The_enemies_drop_exactly_the_gold_that_the_map_shows()
    {
        using var game = TestGame.Start();
        var mission = game.Server.Query(state => state.Config.Missions[First]);
        var shown = mission.FeaturedRewardAmounts![mission.FeaturedRewardIds!.IndexOf("gold")];
        for (var i = 0; i < 3; i++)
        {
            var drops = game.Send(new StartMissionRequest(First)).MissionWaves.SelectMany(wave => wave.Enemies)
                .Select(enemy => enemy.Rewards.Where(reward => reward.Id == "gold").Sum(reward => reward.Amount)).ToList();
            Assert.DoesNotContain(0, drops);
            Assert.Equal(shown, drops.Sum());
        }
    }

    public static TheoryData<string, Action<ProofOfWork>> Forgeries => new()
    {
        { "another battle", ledger => ledger.Ledger[0].NewGame!.MissionInstanceID = "else" },
        { "an enemy that still stands", ledger => ledger.Ledger.RemoveAt(2) },
        { "a defeat", ledger => ledger.Ledger[^1].GameOver!.PlayerDidWin = false },
        { "moves that were left out",
            ledger => ledger.Ledger.InsertRange(1, [new(0) { TurnBegin = new(0) }, new(0) { TurnBegin = new(1) }, new(0) { TurnBegin = new(2) }]) },
        { "a missing turn", ledger => ledger.Ledger.RemoveAll(entry => entry.TurnBegin is not null) },
        { "a continue that nobody paid", Continued(InvestedContinueMethod.Currency) },
        { "a second continue for a video", Continued(InvestedContinueMethod.Video) + Continued(InvestedContinueMethod.Video) },
        { "a free continue without the subscription", Continued(InvestedContinueMethod.Vip) },
        { "a team that has fallen", ledger => ledger.Ledger.Add(new(0) { Death = new(false) }) },
        { "a developer's tool", ledger => ledger.Ledger.Add(new(0) { DebugCheat = new("Random Match") }) },
    };

    [Theory, MemberData(nameof(Forgeries))]
    public void A_ledger_that_contradicts_the_victory_pays_nothing(string reason, Action<ProofOfWork> forge)
    {
        // Servers for developers accept the results of developer tools.
        using var server = GameServer.Start(TestContent.Options with { IsDeveloper = false });
        using var game = TestGame.Start(server);
        var battle = game.Begin(First);
        var gold = game.AmountOf("gold");
        var ledger = Ledger(battle);
        forge(ledger);
        game.Send(new EndMissionRequest(battle.MissionInstanceId, 1) { ProofOfWork = ledger });
        Assert.True(gold == game.AmountOf("gold"), reason);
        Assert.False(IsOpen(game, Second));
    }

    [Fact]
    public void Subscribers_continue_once_for_free()
    {
        using var game = TestGame.Start();
        game.Change(player => player.Profile.VipInfo!.Active = true);
        Assert.False(Wins(InvestedContinueMethod.Vip, InvestedContinueMethod.Vip));
        Assert.True(Wins(InvestedContinueMethod.Vip));

        bool Wins(params InvestedContinueMethod[] continues)
        {
            var battle = game.Begin(First);
            var ledger = Ledger(battle);
            foreach (var method in continues) Continued(method)(ledger);
            game.Send(new EndMissionRequest(battle.MissionInstanceId, 1) { ProofOfWork = ledger });
            return IsOpen(game, Second);
        }
    }

    [Fact]
    public void A_continue_for_a_video_counts_although_a_new_release_offers_none()
    {
        using var game = TestGame.Start();
        var battle = game.Begin(First);
        game.Change(static player => player.Game.Config.Settings.InvestedContinueVideoAdEnabled = false);
        var ledger = Ledger(battle);
        Continued(InvestedContinueMethod.Video)(ledger);
        game.Send(new EndMissionRequest(battle.MissionInstanceId, 1) { ProofOfWork = ledger });
        Assert.True(IsOpen(game, Second));
    }

    [Fact]
    public void A_victory_after_a_paid_continue_counts()
    {
        using var game = TestGame.Start();
        game.Change(static player =>
            player.Grant(new Profile.Reward(player.Game.Config.Settings.InvestedContinueCurrencyId, Config.LootItemType.Currency, 1000)));
        var battle = game.Begin(First);
        game.Send(new ContinueMissionRequest(battle.MissionInstanceId));
        var ledger = Ledger(battle);
        Continued(InvestedContinueMethod.Currency)(ledger);
        game.Send(new EndMissionRequest(battle.MissionInstanceId, 1) { ProofOfWork = ledger });
        Assert.True(IsOpen(game, Second));
    }

    [Fact]
    public void A_worse_replay_keeps_the_stars()
    {
        using var game = TestGame.Start();
        game.Change(static player =>
        {
            var battle = new StartMissionResponse { MissionId = First, MissionWaves = [] };
            foreach (var moves in new[] { 3, 500 }) player.Missions.Win(battle, moves);
            Assert.Equal(3, player.Profile.CompletedMissionMoves![First]);
        });
    }

    [Fact]
    public void A_replay_of_an_early_mission_leaves_the_later_ones_open()
    {
        using var game = TestGame.Start();
        foreach (var mission in new[] { First, Second, First }) game.Win(mission);
        Assert.Equal("moonlit_meadow_3", ProfileManager.Player.GetHighestUnlockedMissionId(ConfigManager.Data.Missions[First].Region!.WorldId));
    }

    [Fact]
    public void Players_earn_no_honour_by_helping_themselves()
    {
        using var game = TestGame.Start();
        Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(new StartMissionRequest(First) { Helper = game.Transport.ActiveSession!.GamerId }));
    }

    [Fact]
    public void Friends_rest_after_they_have_helped_and_strangers_do_not()
    {
        using var game = TestGame.Start();
        var (friend, stranger) = ("", "");
        game.Change(player =>
        {
            var (one, other) = (player.Game.Create(), player.Game.Create());
            (friend, stranger) = (one.Id, other.Id);
            player.Friends[friend] = one.Card;
        });
        for (var i = 0; i < 2; i++) game.Send(new StartMissionRequest(First) { Helper = stranger });
        game.Send(new StartMissionRequest(First) { Helper = friend });
        Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(new StartMissionRequest(First) { Helper = friend }));
        game.Server.Clock.Shift += TimeSpan.FromMinutes(game.Server.Query(state => state.Config.Settings.SocialRestingMinutes));
        game.Send(new StartMissionRequest(First) { Helper = friend });
    }

    [Fact]
    public void A_victory_pays_although_the_clock_was_set_back_during_the_battle()
    {
        using var game = TestGame.Start();
        var battle = game.Begin(First);
        game.Server.Clock.Shift -= TimeSpan.FromHours(1);
        game.Send(Victory.EndOf(battle));
        Assert.True(IsOpen(game, Second));
    }

    [Theory]
    [InlineData(0, 10, false, false)]
    [InlineData(0, 10, true, true)]
    [InlineData(1, 0, false, false)]
    public void A_victory_needs_some_time_and_a_move_or_a_skill(int moves, double seconds, bool hasSkill, bool isPaid)
    {
        using var game = TestGame.Start();
        var battle = game.Send(new StartMissionRequest(First));
        game.Server.Clock.Shift += TimeSpan.FromSeconds(seconds);
        var ledger = Ledger(battle);
        if (hasSkill) ledger.Ledger.Insert(2, new(0) { EnemyHealthChange = new(0) { ChangeAsDouble = -50 } });
        ledger.Ledger[^1].GameOver!.TurnCount = moves;
        game.Send(new EndMissionRequest(battle.MissionInstanceId, moves) { ProofOfWork = ledger });
        Assert.Equal(isPaid, IsOpen(game, Second));
    }

    [Fact]
    public void More_moves_than_there_was_time_for_pay_nothing()
    {
        using var game = TestGame.Start();
        var battle = game.Begin(First);
        game.Send(new EndMissionRequest(battle.MissionInstanceId, int.MaxValue) { ProofOfWork = Ledger(battle) });
        Assert.False(IsOpen(game, Second));
    }

    private static Action<ProofOfWork> Continued(InvestedContinueMethod method) =>
        ledger => ledger.Ledger.AddRange([new(0) { Death = new(false) }, new(0) { InvestedContinue = new(method) }]);

    private static bool IsOpen(TestGame game, string mission) =>
        game.Server.Query(state => state.Config.Missions[mission].IsUnlocked(state.Find(game.Transport.ActiveSession!.GamerId)!.Profile));

    private static void Win(TestGame game, StartMissionResponse battle) =>
        game.Send(new EndMissionRequest(battle.MissionInstanceId, 1) { ProofOfWork = Ledger(battle) });

    private static ProofOfWork Ledger(StartMissionResponse battle)
    {
        List<MissionWaveEnemy> enemies = [.. battle.MissionWaves.SelectMany(wave => wave.Enemies)];
        return new(
        [
            new(0) { NewGame = new(battle.MissionInstanceId, []) },
            new(0) { TurnBegin = new(0) },
            .. enemies.Select((_, index) => new Protocol.POW.Event(0) { EnemyDeath = new((sbyte)index) }),
            new(0) { GameOver = new(true, 1) },
        ])
        { Enemies = new(enemies.Select((enemy, index) => KeyValuePair.Create((sbyte)index, enemy.EnemyInstanceId))) };
    }
}
