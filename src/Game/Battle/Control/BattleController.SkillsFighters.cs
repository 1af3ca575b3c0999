using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What skills do to heroes and to the line-up of enemies.</summary>
public sealed partial class BattleController
{
    /// <summary>Takes a share of their charge from heroes.</summary>
    internal IEnumerator SkillDischargeHero(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        yield return WaitForDelayedSkillResolution();
        var count = Math.Max(1, (int)effect.ExCount);
        var (heroes, share) = (Battle.GetHeroCandidatesForSkill(effect, skill, count, allowKO: false), (float)effect.ExValue);
        var waits = new List<Routine>();
        foreach (var hero in heroes)
        {
            TapQueue.RemoveHero(hero, BattleTeamView.Live());
            foreach (var discharged in hero.DischargeSkills(share)) Launch(NotifyTeamHeroSkillChargeChanged(discharged), waits);
        }
        yield return WaitForAll(waits);
    }

    /// <param name="hero">Null only tells the views that something has changed.</param>
    /// <param name="duration">Turns; negative to wake the hero earlier.</param>
    public IEnumerator SkillKnockoutHero(BattleTeamHero? hero, int duration)
    {
        if (hero is not null)
        {
            hero.TurnKnockout += duration;
            if (hero.IsKOd) TapQueue.RemoveHero(hero, BattleTeamView.Live());
        }
        yield return NotifyObservers(observer => observer.TeamHeroKO(hero));
    }

    /// <summary>Shows enemies that have joined the wave, and lets all skills know of their birth.</summary>
    public IEnumerator SkillSpawnEnemies(List<BattleEnemy> enemies, SkillEffect effect)
    {
        while (IsSpawning) yield return null;
        yield return NotifyObserversWithRoutineCallback(() => SkillSpawnEnemiesCallback(enemies), observer => observer.SkillSpawnEnemies(enemies, effect));
    }

    private IEnumerator SkillSpawnEnemiesCallback(List<BattleEnemy> enemies)
    {
        yield return ResolveEnemySkills(TriggeredEnemySkills(TriggerContext(EnemySkillTriggerType.Always)), true);
        foreach (var enemy in enemies)
        {
            var birth = TriggerContext(SkillTriggerType.EnemyBirth, vs: enemy);
            yield return ResolveMixedSkills([.. TriggeredEnemySkills(birth), .. TriggeredHeroSkills(birth)], true);
        }
    }

    /// <summary>Gives an enemy the looks of another hero, or its own again.</summary>
    internal IEnumerator? SkillLoadEnemyHeroAsset(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (((skill.HasEnemyTarget ? skill.EnemyTarget : null) ?? (skill as BattleEnemySkill)?.Owner) is not { } enemy) return null;
        var asset = !string.IsNullOrEmpty(effect.Asset) ? Battle.SkillHeroAssets[effect.Asset] : effect.ExValue.Evaluated == 0 ? enemy.Enemy.HeroAsset : null;
        return NotifyObservers(observer => observer.EnemyLoadSkeleton(enemy, asset));
    }
}
