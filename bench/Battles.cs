using BenchmarkDotNet.Attributes;
using QV;
using QV.Config;
using QV.Content;
using QV.Protocol;

namespace Vantorial.Bench;

/// <summary>Battles without a screen. Goals: a turn with 30 active skills under 1 ms, a mission of three waves under 20 ms.</summary>
[MemoryDiagnoser]
public class Battles
{
    private const int ActiveSkills = 30, Endless = 1_000_000_000;

    private HeadlessBattle _missions = null!;
    private HeadlessBattle _turns = null!;
    private int _seed;

    [GlobalSetup]
    public void Setup()
    {
        _missions = new(Load(out var player), player);
        _turns = new(Load(out player), player);
        _turns.Begin(() => Start(level: 0, 3), seed: 1);
        var battle = _turns.Battle;
        while (battle.GetActiveHeroSkills().Count() < ActiveSkills)
        {
            foreach (var hero in battle.TeamHeroes)
            {
                var skill = new BattleHeroSkill(battle, hero.ConfigHero!.LeaderSkill, hero, double.MinValue, int.MaxValue);
                hero.AddSkill(skill);
                skill.Activated = true;
            }
        }
    }

    [Benchmark]
    public bool Mission() => _missions.Play(() => Start(level: 0, 2, 2, 1), seed: _seed++ % 8);

    /// <summary>The time from one move of the player to the next.</summary>
    [Benchmark]
    public int Turn()
    {
        var battle = _turns.Battle;
        // Reset the health, so that the battle never ends.
        battle.ResetHPToMax();
        // Enemies get stronger in long battles.
        battle.MoveCount = 0;
        foreach (var enemy in battle.CurrentWave?.Enemies ?? []) enemy.CurrentHealthPoints = Endless;
        for (var turn = battle.MoveCount; battle.MoveCount == turn;) _turns.PlayFrame(HeadlessBattle.ChooseBest);
        return battle.MoveCount;
    }

    private static Data Load(out QV.Profile.Player player)
    {
        var book = Book.Write();
        book.Data.Setup();
        player = book.Rules.NewPlayer;
        return book.Data;
    }

    private static BattleSceneModel Start(int level, params int[] waves)
    {
        var (data, id) = (ConfigManager.Data, 0);
        var enemies = data.Enemies.Keys.ToList();
        var model = BattleSceneModel.CreateMissionModel(data.Missions.Keys.First(), helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null,
            randomStart: 0, debug: true);
        model.Begin(new StartMissionResponse("battle", model.Mission.MissionId,
        [
            .. waves.Select((count, wave) => new MissionWave(wave + 1, MissionWaveType.Standard, data.EnemyFormations!.Keys.First(),
                [.. Enumerable.Range(0, count).Select(_ => new MissionWaveEnemy(enemies[id % enemies.Count], level, 2, []) { EnemyInstanceId = ++id })])),
        ]));
        return model;
    }
}
