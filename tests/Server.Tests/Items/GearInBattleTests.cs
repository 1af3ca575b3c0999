using QV.Config;
using QV.Content;
using QV.Protocol;
using QV.Protocol.POW;

namespace QV.Tests;

/// <summary>What a team has equipped has to make a difference in its next battle.</summary>
public sealed class GearInBattleTests
{
    /// <summary>Some gear works only when things go badly, or by chance. One battle in which it does is enough.</summary>
    private const int Battles = 6;

    private const string Enemy = "sock_wolf";

    private readonly Book _book = Book.Write();

    public GearInBattleTests()
    {
        // The battles have to last for some turns, whatever the balance of the game.
        var enemy = _book.Data.Enemies[Enemy];
        (enemy.Attack, enemy.AttackGrowth, enemy.HealthAsDouble, enemy.HealthGrowth, enemy.Defense, enemy.DefenseGrowth) = (900, 0, 2_900, 0, 0, 0);
        _book.Data.Setup();
    }

    [Fact]
    public void Every_relic_and_every_scroll_changes_how_a_battle_goes()
    {
        var usual = Play(null, null);
        var idle = from relic in _book.Data.Relics.Values
                   where relic.EquipType == EquipType.Relic && Play(relic.RelicId, null).SequenceEqual(usual)
                   select relic.RelicId;
        var unread = from scroll in _book.Data.Scrolls.Values
                     where Play(null, scroll).SequenceEqual(usual)
                     select scroll.ScrollId;
        Assert.Empty(idle.Concat(unread));
    }

    [Fact]
    public void A_relic_for_fire_heroes_makes_them_hit_harder_as_it_says()
    {
        var blows = Blows(Play(null, null)[0]).Zip(Blows(Play("star_lantern", null)[0]));
        var (usual, with) = blows.First(static pair => pair.First != pair.Second);
        // 40% at the first level.
        Assert.InRange(with / usual, 1.38, 1.42);

        static IEnumerable<double> Blows(string ledger) => ledger.Split(' ').Select(double.Parse);
    }

    /// <summary>Returns all changes of health, for each battle.</summary>
    private List<string> Play(string? relicId, Scroll? scroll)
    {
        var player = _book.Rules.NewPlayer;
        player.Relics = relicId is null ? [] : new() { ["own"] = new("own", relicId, 0, 0, DateTimeUTC.Epoc) };
        player.TeamGroups![0].Teams[0].RelicIds = relicId is null ? [] : ["own"];
        using var battle = new HeadlessBattle(_book.Data, player);
        return [.. Enumerable.Range(1, Battles).Select(seed =>
        {
            battle.Play(() => Begin(scroll), seed);
            return string.Join(' ', battle.Battle.Pow.Ledger.Select(entry => entry.EnemyHealthChange?.ChangeAsDouble ?? entry.TeamHealthChange?.ChangeAsDouble).OfType<double>());
        })];
    }

    private static BattleSceneModel Begin(Scroll? scroll)
    {
        var (mission, id) = (ConfigManager.Data.Missions.Keys.First(), 0);
        var model = BattleSceneModel.CreateMissionModel(mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: scroll is null ? null : [scroll], randomStart: 0, debug: true);
        model.Begin(new StartMissionResponse("battle", mission, [.. Enumerable.Range(1, 4).Select(wave => new MissionWave(wave, MissionWaveType.Standard, ConfigManager.Data.EnemyFormations!.Keys.First(),
            [.. Enumerable.Range(0, 2).Select(_ => new MissionWaveEnemy(Enemy, 3, 2, []) { EnemyInstanceId = ++id })]))]) { PowEvents = [.. Enum.GetValues<EventType>()] });
        return model;
    }
}
