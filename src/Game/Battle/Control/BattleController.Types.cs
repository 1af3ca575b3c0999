using QV.Config;

namespace QV;

public sealed partial class BattleController
{
    /// <returns>Whether the skill triggers. It is then activated, or activated again.</returns>
    public delegate bool SkillTriggerAttempt(Battle battle, BattleHeroSkill skill);

    /// <inheritdoc cref="SkillTriggerAttempt"/>
    public delegate bool EnemySkillTriggerAttempt(Battle battle, AbstractSkill skill);

    /// <summary>The conversion of a skill attack's amount to damage. The last values deal no damage.</summary>
    public enum SkillAttackType
    {
        /// <summary>A formula, which is evaluated for each target.</summary>
        Expression = 0,

        /// <summary>The damage itself, or a factor of the hero's attack.</summary>
        HeroAttack = 1,

        /// <summary>A factor of the target's health.</summary>
        Health = 2,
        Gems = 3,
        Debuff = 4,
        Announce = 5,
        LateEffect = 6,
        Event = 7,
    }

    /// <summary>The parameters of a skill attack.</summary>
    public sealed class SkillAttack
    {
        public BattleHeroSkill Skill { get; set; } = null!;
        public BattleTeamHero Hero { get; set; } = null!;

        /// <summary>Whether the count limits the targets. Otherwise all enemies are attacked.</summary>
        public bool Single { get; set; } = true;

        public int Count { get; set; } = 1;

        /// <summary>The amount is the damage itself, not a factor.</summary>
        public bool Flat { get; set; } = true;

        /// <summary>Ignores defence and a weak affinity.</summary>
        public bool Pierce { get; set; }

        /// <summary>Ignores every factor, and defence.</summary>
        public bool Exact { get; set; }

        public SkillAttackType Type { get; set; } = SkillAttackType.HeroAttack;
        public double Amount { get; set; }
        public SkillEffect? Effect { get; set; }
        public Expression EffectAmount { get; set; } = Expression.Zero;

        /// <summary>The terms of the formula, for the ledger.</summary>
        public List<ExprTerm>? EffectSnapshot { get; set; }

        /// <summary>The coefficient that the ledger records with the amount.</summary>
        public double EffectCoefficient { get; set; } = 1;

        /// <summary>The affinity that the attack is limited to. Others block all damage.</summary>
        public AffinityID LimitTargetAffinity { get; set; }

        /// <inheritdoc cref="LimitTargetAffinity"/>
        /// <remarks>0 for no limit.</remarks>
        public int LimitTargetHeroType { get; set; }

        public string? Flyoff { get; set; }
    }
}
