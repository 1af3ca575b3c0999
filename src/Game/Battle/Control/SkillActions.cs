using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The effects of skills on heroes and on the formation of enemies.</summary>
internal sealed partial class SkillActions(BattleController controller) : BattlePart(controller)
{
    /// <summary>Reduces the charge of heroes by a fraction.</summary>
    internal IEnumerator SkillDischargeHero(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return Skills.WaitForDelayedSkillResolution();
        var count = Math.Max(1, (int)effect.ExCount);
        var (heroes, share) = (Battle.GetHeroCandidatesForSkill(effect, skill, count, allowKO: false), (float)effect.ExValue);
        var routines = new List<Routine>();
        foreach (var hero in heroes)
        {
            SkillTurns.TapQueue.RemoveHero(hero, BattleTeamView.Live());
            foreach (var discharged in hero.DischargeSkills(share)) Launch(SkillTurns.NotifyTeamHeroSkillChargeChanged(discharged), routines);
        }
        yield return WaitForAll(routines);
    }

    /// <param name="hero">Null to only notify the views of a change.</param>
    /// <param name="duration">The number of turns; negative to shorten a knockout.</param>
    public IEnumerator SkillKnockoutHero(BattleTeamHero? hero, int duration)
    {
        if (hero is not null)
        {
            hero.TurnKnockout += duration;
            if (hero.IsKOd) SkillTurns.TapQueue.RemoveHero(hero, BattleTeamView.Live());
        }
        yield return NotifyObservers(observer => observer.TeamHeroKO(hero));
    }

    /// <summary>Shows enemies that have joined the wave, and triggers skills that react to new enemies.</summary>
    public IEnumerator SkillSpawnEnemies(List<BattleEnemy> enemies, SkillEffect effect)
    {
        while (Waves.IsSpawning) yield return null;
        yield return Controller.NotifyObserversWithRoutineCallback(
            () => SkillSpawnEnemiesCallback(enemies), observer => observer.SkillSpawnEnemies(enemies, effect));
    }

    private IEnumerator SkillSpawnEnemiesCallback(List<BattleEnemy> enemies)
    {
        yield return Skills.ResolveEnemySkills(Skills.TriggeredEnemySkills(SkillResolution.TriggerContext(EnemySkillTriggerType.Always)), true);
        foreach (var enemy in enemies)
        {
            var birth = SkillResolution.TriggerContext(SkillTriggerType.EnemyBirth, vs: enemy);
            yield return Skills.ResolveMixedSkills([.. Skills.TriggeredEnemySkills(birth), .. Skills.TriggeredHeroSkills(birth)], true);
        }
    }

    /// <summary>Changes an enemy's appearance to that of another hero, or back.</summary>
    internal IEnumerator? SkillLoadEnemyHeroAsset(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (((skill.HasEnemyTarget ? skill.EnemyTarget : null) ?? (skill as BattleEnemySkill)?.Owner) is not { } enemy) return null;
        var asset = !string.IsNullOrEmpty(effect.Asset) ? Battle.SkillHeroAssets[effect.Asset] : effect.ExValue.Evaluated == 0 ? enemy.Enemy.HeroAsset : null;
        return NotifyObservers(observer => observer.EnemyLoadSkeleton(enemy, asset));
    }
}
