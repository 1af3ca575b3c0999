using System.Collections.Frozen;
using QV.Config;

namespace QV;

public sealed partial class BattleHeroSkill
{
    private static readonly FrozenSet<SkillEffectType> ActsOnEnemies = SkillEffectTable.TypesFor(EffectTargets.Enemies);

    /// <summary>Returns the first enemy of the wave that the skill can affect, or null.</summary>
    public BattleEnemy? FindTarget(Battle battle) => battle.CurrentWave?.Enemies.Find(CanApplyToEnemy);

    /// <summary>Whether the skill can affect the enemy now.</summary>
    public override bool CanApplyToEnemy(BattleEnemy? enemy)
    {
        if (enemy is null or { IsProxy: true } || !CanTargetEnemy(enemy, evenIfDead: false)) return false;
        foreach (var effect in BattleSkillEffects)
            if (ActsOnEnemies.Contains(effect.Type)) return true;
        return false;
    }

    /// <summary>Whether the enemy passes the skill's filters.</summary>
    public bool CanTargetEnemy(BattleEnemy? enemy, bool evenIfDead) =>
        enemy is not null && (evenIfDead || enemy.CurrentHealthPoints > 0) && PassesFilters(enemy);

    public override bool CanApplyToHero(BattleTeamHero? hero) => CanApplyToHero(hero, targetSelf: false);

    /// <param name="targetSelf">Whether the hero owns the skill.</param>
    public bool CanApplyToHero(BattleTeamHero? hero, bool targetSelf) =>
        hero is { IsProxy: false } && Skill.CanApplyToHero(hero.ConfigHero, targetSelf, GetGearTarget());

    /// <summary>Returns the targets of the skill's gear, if they apply to the skill.</summary>
    public GearTarget? GetGearTarget() => Skill.InheritApplyHero ? Relic?.ConfigRelic.GearTarget ?? Scroll?.GearTarget : null;

    /// <summary>An empty set excludes no heroes.</summary>
    public IReadOnlySet<AffinityID> ApplyHeroAffinitySet => GetGearTarget() switch
    {
        null => Skill.ApplyHeroAffinitySet,
        { Type: GearTargetType.Affinity, Id: not 0 } target => Data.AffinitySet(AffinityID.Any, (AffinityID)target.Id),
        _ => Affinity.EmptySet,
    };

    /// <inheritdoc cref="ApplyHeroAffinitySet"/>
    public IReadOnlySet<int> ApplyHeroTypeSet => GetGearTarget() switch
    {
        null => Skill.ApplyHeroTypeSet,
        { Type: GearTargetType.HeroType, Id: not 0 } target => new HashSet<int> { target.Id },
        _ => Data.EmptyHeroTypeSet,
    };
}
