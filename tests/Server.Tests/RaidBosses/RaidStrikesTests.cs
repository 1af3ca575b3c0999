using QV.Config;
using QV.Content;
using QV.Protocol.RB;
using QV.Server;

namespace QV.Tests;

/// <summary>Tests that the limit on damage refuses made-up blows, and no honest one.</summary>
public sealed class RaidStrikesTests
{
    private const int Battles = 60, Turns = 40, TeamSize = 5;

    /// <param name="hours">A player may pause overnight.</param>
    [Theory]
    [InlineData(1_000_000, 0.01, false)]
    [InlineData(1_000_000, 10, false)]
    [InlineData(1_000, 0.01, true)]
    [InlineData(1_000, 10, true)]
    public void A_blow_counts_only_if_the_team_can_deal_it(double damage, double hours, bool counts)
    {
        var now = TestContent.Noon();
        using var game = new TestGame(options: TestContent.Options with { IsDeveloper = false });
        game.Server.Clock.Source = () => now;
        game.SignIn();
        game.Send(new RBListRequest());
        var boss = ProfileManager.Player.RaidBosses!.First(static boss => !boss.ConfigRaidBoss!.IsMultiBoss);
        var start = game.Send(new RBBattleStartRequest(boss.Id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 });
        now += TimeSpan.FromHours(hours);
        var answer = game.Send(new RBBattleAttackRequest(start.BattleInstanceId)
        {
            DamageAsDouble = damage,
            ProofOfWork = new([new(0) { NewGame = new(start.BattleInstanceId, []) }, new(0) { MatchList = new([]) },
                new(0) { HeroAttack = new(0, 0, 1, 1) { AttackPoints = damage } }]),
        });
        Assert.Equal(counts ? damage : 0, boss.MaxHealth - answer.RaidBoss.CurrentHealthAsDouble);
    }

    /// <summary>Lucky players with quick hands and any gear, at all levels. Some have five equal heroes, who fill the board with their gems.</summary>
    [Fact]
    public void Honest_battles_stay_below_the_limit()
    {
        var (book, random) = (Book.Write(), new Random(5));
        var data = book.Data;
        data.Setup();
        using var battle = new HeadlessBattle(data, book.Rules.NewPlayer) { MatchesPerTurn = 6 };
        using var entered = battle.Enter();
        for (var seed = 0; seed < Battles; seed++)
        {
            var (level, closest) = (seed % 7 * 10, 0.0);
            Equip(data, level, seed % 3 == 0 ? "r1_earth_nomad_e3" : null, hasGear: seed % 2 == 0, random);
            var scrolls = data.Scrolls.Values.OrderBy(_ => random.Next()).Take(seed % 4).ToList();
            var strength = 0.0;
            battle.Begin(() =>
            {
                var player = ProfileManager.Player;
                strength = RaidStrikes.StrengthOf(data, [.. player.Heroes!.Values], [.. player.Relics!.Values], scrolls);
                return Fight(data, level, scrolls);
            }, seed);
            while (battle.IsWon is null && battle.Battle.MoveCount < Turns)
            {
                battle.PlayFrame(HeadlessBattle.ChooseBest);
                var turn = Math.Max(1, battle.Battle.MoveCount);
                closest = Math.Max(closest, battle.Controller.CurrentBattleDamage / RaidStrikes.LimitOf(strength, turn, turn));
            }
            Assert.InRange(closest, 0.0001, 0.8);
        }
    }

    [Theory]
    [InlineData(10, 5)]
    [InlineData(1, 2)]
    [InlineData(-100, 5)]
    public void The_limit_counts_as_many_turns_as_time_allows_if_that_is_known(int seconds, int turns) =>
        Assert.Equal(turns * RaidStrikes.LimitOf(1, reports: 1, seconds: 1), RaidStrikes.LimitOf(1, reports: 5, seconds));

    private static BattleSceneModel Fight(Data data, int level, List<Scroll> scrolls)
    {
        var boss = Profile.RaidBoss.CreateProxy(data, data.RaidBosses[Raids.ChandelierSpider], "boss", level, null);
        // The last blow is not cut off.
        boss.CurrentHealthAsDouble = 1e12;
        var model = new BattleSceneModel
        {
            GameMode = MissionParentType.RaidBoss, RaidBossObservable = new(boss), Mission = data.Missions.Values.First(), SituationProvider = boss,
            Scrolls = scrolls,
        };
        model.Begin(new RBBattleStartResponse("battle", boss));
        return model;
    }

    /// <summary>Creates a team of heroes who can reach the level, with random gear of that level or none.</summary>
    /// <param name="only">By default, the heroes are random ones.</param>
    private static void Equip(Data data, int level, string? only, bool hasGear, Random random)
    {
        var heroes = only is not null ? Enumerable.Repeat(data.Heroes[only], TeamSize)
            : data.Heroes.Values.Where(hero => !hero.HideInUi && hero.LevelMax >= level).OrderBy(_ => random.Next()).Take(TeamSize);
        var relics = hasGear
            ? data.Relics.Values.Where(static relic => relic.EquipType == EquipType.Relic).OrderBy(_ => random.Next()).Take(5)
                .Append(data.Relics.Values.Where(static relic => relic.EquipType == EquipType.Gambit).MinBy(_ => random.Next())!)
            : [];
        var player = new Profile.Player { Heroes = [], Relics = [] };
        foreach (var (place, hero) in heroes.Index()) player.Heroes[$"{place}"] = new($"{place}", hero.HeroId!, xp: 0, level, DateTimeUTC.Epoc, 0);
        foreach (var relic in relics) player.Relics[relic.RelicId] = new(relic.RelicId, relic.RelicId, 0, Math.Min(level, relic.LevelMax), DateTimeUTC.Epoc);
        player.TeamGroups = [new("1", [new(0, "", [.. player.Heroes.Keys], [.. player.Relics.Keys]) { GroupIndex = 0 }], [])];
        ProfileManager.Instance.ApplyUpdate(player);
    }
}
