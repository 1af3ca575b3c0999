using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Knocks out heroes, removes enemies, and summons new ones.</summary>
public sealed partial class LegacySkillEffectHandler
{
    /// <summary>Knocks out heroes. After the player's move, the current turn doesn't count.</summary>
    internal IEnumerator KnockoutHero(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        var count = Math.Max((int)effect.ExCount, 1);
        foreach (var hero in _battle.GetHeroCandidatesForSkill(effect, skill, count, allowKO: false))
            yield return _controller.SkillActions.SkillKnockoutHero(hero, (int)effect.ExDuration + (_controller.Turns.PastMatch ? 1 : 0));
    }

    /// <summary>A count of 0 means the hero that the skill is bound to, a negative one all heroes. Includes heroes who are already knocked out.</summary>
    internal IEnumerator KnockoutHeroEx(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        foreach (var hero in _battle.GetHeroCandidatesForSkill(effect, skill, effect.ExCount, allowKO: true))
            yield return _controller.SkillActions.SkillKnockoutHero(hero, effect.ExDuration);
    }

    /// <summary>The deaths are shown simultaneously.</summary>
    internal IEnumerator Assassinate(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return _controller.Skills.WaitForDelayedSkillResolution();
        var victims = Wave.FindAll(enemy => enemy.CurrentHealthPoints > 0 && skill.CanApplyToEnemy(enemy));
        victims.Shuffle(_battle.Random);
        var deaths = new List<Routine>();
        foreach (var enemy in victims.Take(Math.Max((int)effect.ExCount, 1)))
        {
            _battle.POWEnemyHealthChange(enemy, enemy.CurrentHealthPoints, -enemy.CurrentHealthPoints, skill, null);
            enemy.CurrentHealthPoints = 0;
            _controller.Launch(_controller.EnemyTurn.KillEnemyRoutine(enemy, null, null), deaths);
        }
        foreach (var death in deaths) yield return death;
    }

    /// <summary>Summons enemies of the wave's level, as many as fit into the formation.</summary>
    internal IEnumerator? SpawnEnemy(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (_battle.CurrentWave is not { } wave) return null;
        if (effect.Enemy is null || effect.Formation is null || !_battle.SkillEnemies.TryGetValue(effect.Enemy, out var kind))
        {
            _controller.World.Log.Error($"{skill} can't spawn the enemy \"{effect.Enemy}\" in the formation \"{effect.Formation}\"");
            return null;
        }
        if (BattleEnemySummonSlotsUtil.NeedsWaveReset(wave.WaveNumber)) BattleEnemySummonSlotsUtil.ClearSlots();
        var room = _battle.Data.EnemyFormations![effect.Formation].Count - CountLiving(wave, effect.Formation);
        var level = wave.Enemies is [var first, ..] ? first.Level : 0;
        var spawned = new List<BattleEnemy>();
        for (var left = Math.Min(Math.Max((int)effect.ExCount, 1), room); left > 0; left--)
        {
            var enemy = CreateEnemy(kind, level);
            wave.Enemies.Add(enemy);
            spawned.Add(enemy);
        }
        return spawned.Count == 0 ? null : _controller.SkillActions.SkillSpawnEnemies(spawned, effect);
    }

    /// <summary>
    /// Returns the number of living enemies in a formation. The stage manages the slots. Without a stage, summoned enemies are recognised
    /// by their missing instance id.
    /// </summary>
    private int CountLiving(BattleWave wave, string formation) => _controller.BattleView.IsAlive()
        ? BattleEnemySummonSlotsUtil.GetNumberAliveInFormation(formation)
        : wave.Enemies.Count(enemy => enemy.CurrentHealthPoints > 0 && (formation == wave.EnemyFormationId || enemy.WaveEnemy is { EnemyInstanceId: 0 }));

    private BattleEnemy CreateEnemy(Enemy kind, int level)
    {
        var entry = new MissionWaveEnemy(kind.EnemyId, level, 1, []);
        entry.SetEnemy(kind, level);
        entry.InitialTurn = kind.InitialTurn;
        var enemy = new BattleEnemy(_battle.Data, kind, entry, _battle.DefenderRelics);
        enemy.SetBattle(_battle);
        return enemy;
    }
}
