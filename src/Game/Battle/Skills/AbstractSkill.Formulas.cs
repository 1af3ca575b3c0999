/*
 * Answers the number lookups of formulas about a skill, and turns relative affinities such as
 * Target or OwnerWeakness into actual ones. TryGetValue asks the skill's own state, then its
 * target, then the subclass through OwnerValue. Named variables sit in a store that GetVar or
 * SetVar creates on first use. Affinities can come from an ancestor, and are then resolved with
 * that ancestor's owner and target.
 */
using QV.Config;

namespace QV;

/// <summary>Provides values to formulas, and resolves affinities that are relative to the skill.</summary>
public abstract partial class AbstractSkill
{
    private VariableStore? _exprVars;

    /// <summary>
    /// A parent skill comes first, then a bound hero, a bound enemy, and last the owner.
    /// </summary>
    public IExpressionContextProvider ParentSource => Parent
        ?? (HasHeroTarget && HeroTarget is not null ? HeroTarget : HasEnemyTarget && EnemyTarget is not null ? EnemyTarget : OwnerSource);

    public ExprVarType ProviderType => IsSubSkill ? ExprVarType.SubSkill : ExprVarType.Skill;

    public double GetVar(string exprVarId) => (_exprVars ??= new(Formulas)).Get(exprVarId);

    public void SetVar(string exprVarId, double value) => (_exprVars ??= new(Formulas)).Set(exprVarId, value);

    public bool TryGetValue(ExprOp key, out double value)
    {
        // Only null passes the key on. A 0, such as LastDamage before any hit, is a found value
        // and ends the search.
        var result = OwnValue(key) ?? TargetValue(key) ?? OwnerValue(key);
        value = result ?? 0;
        return result is not null;
    }

    /// <summary>Returns a value that depends on the kind of skill, or null.</summary>
    protected abstract double? OwnerValue(ExprOp key);

    private double? OwnValue(ExprOp key) => key switch
    {
        ExprOp.GEMS => LastGemCount,
        ExprOp.AGE => ActiveTurns,
        ExprOp.LIFE => TurnsRemaining,
        ExprOp.bLIFE => EffectiveTurns,
        ExprOp.DAM => LastDamage,
        ExprOp.POW => Power,
        _ => null,
    };

    private double? TargetValue(ExprOp key)
    {
        // A bound enemy takes precedence over a hero. Without one, a skill with HasHeroTarget
        // never reaches LastTarget below, even while HeroTarget is null.
        if (!(HasEnemyTarget && EnemyTarget is not null) && HasHeroTarget)
            return (key, HeroTarget) switch
            {
                (ExprOp.tATK, { } hero) => hero.UnmodifiedStatDouble(HeroStat.ATK),
                (ExprOp.tRCV, { } hero) => hero.UnmodifiedStat(HeroStat.RCV),
                (ExprOp.tMHP, { } hero) => hero.UnmodifiedStatDouble(HeroStat.HP),
                _ => null,
            };
        return (LastTarget ?? (HasEnemyTarget ? EnemyTarget : null)) is not { } enemy ? null : key switch
        {
            ExprOp.LVL => enemy.Level,
            ExprOp.DEF => enemy.Defense,
            ExprOp.ORD => enemy.TurnsUntilAttack,
            ExprOp.tRHP => enemy.CurrentHealthPoints,
            ExprOp.tMHP => enemy.MaxHealthPoints,
            ExprOp.tATK => enemy.AttackPoints,
            _ => null,
        };
    }

    // --- Affinities

    /// <summary>The affinity of the skill. A fixed affinity in the definition doesn't count here; the owner's is used instead.</summary>
    public AffinityID SkillAffinity
    {
        get
        {
            if (!SkillDesc.AffinityIsSet) return OwnerAffinity;
            // This comparison relies on the enum order: only values above Clear are resolved by
            // Relative.
            if (SkillDesc.Affinity != AffinityID.Skill) return SkillDesc.Affinity > AffinityID.Clear ? Relative(SkillDesc.Affinity) : OwnerAffinity;
            var top = this;
            while (top.Parent is { } parent)
            {
                // The nearest ancestor with a set affinity decides. If that is Skill again, its
                // own getter climbs further; if none is set, the root's owner counts.
                if (parent.SkillDesc.AffinityIsSet) return parent.SkillAffinity;
                top = parent;
            }
            return top.OwnerAffinity;
        }
    }

    public AffinityID GetSkillAffinity(SkillEffect effect) => GetSkillAffinity(effect.IsSetAffinity ? effect.Affinity : AffinityID.Any);

    public AffinityID GetSkillSourceAffinity(SkillEffect effect) => GetSkillAffinity(effect.IsSetSource ? effect.Source : AffinityID.Any);

    public AffinityID GetSkillAffinity(AffinityID from)
    {
        // Values up to Health are returned unchanged, so relative ones must be numbered higher.
        if (from <= AffinityID.Health) return from;
        if (from != AffinityID.Skill) return Relative(from);
        if (!IsInstance || Parent is not { } ancestor) return OwnerAffinity;
        while (!ancestor.SkillDesc.AffinityIsSet && ancestor is { IsInstance: true, Parent: { } next }) ancestor = next;
        // The climb passes only unset instances that have a parent. If B is one and its parent A
        // is set to Target, a child instance of B gets the affinity of A's target, not its own.
        return ancestor.SkillAffinity;
    }

    private AffinityID Relative(AffinityID affinity) => affinity switch
    {
        AffinityID.OwnerWeakness => OwnerAffinity.Weakness(),
        AffinityID.OwnerStrength => OwnerAffinity.Strength(),
        AffinityID.Target => Target.AffinityId,
        AffinityID.TargetWeakness => Target.AffinityId.Weakness(),
        AffinityID.TargetStrength => Target.AffinityId.Strength(),
        _ => OwnerAffinity,
    };
}
