/*
 * Turns a damage effect into the description of an attack and hands it to the controller, which
 * carries it out. CreateAttack fills in what all damage types share, then a switch by type sets
 * the basis of the amount and scales it where the owner's stats or matched gems count. HitsAll and
 * Pierces sort the types into the two flags for targets and piercing, so a new damage type may
 * need an entry in each of these three places.
 */
using System.Collections;
using QV.Config;
using Vantorial.Engine;
using static QV.Config.SkillEffectType;

namespace QV;

/// <summary>Applies the damage of skills of the player's side.</summary>
public sealed partial class LegacySkillEffectHandler
{
    /// <summary>
    /// Null tells the caller that the effect has finished, which is the outcome for a skill that
    /// isn't a BattleHeroSkill.
    /// </summary>
    internal IEnumerator? HeroSkillDamage(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) =>
        skill is BattleHeroSkill heroSkill ? _controller.SkillActions.ApplySkillAttack(CreateAttack(heroSkill, effect)) : null;

    /// <summary>Returns the parameters of an attack, independent of its targets.</summary>
    internal static BattleController.SkillAttack CreateAttack(BattleHeroSkill skill, SkillEffect effect)
    {
        var value = effect.ExValue.Evaluated;
        var attack = new BattleController.SkillAttack
        {
            Skill = skill,
            Hero = skill.Owner,
            Amount = value,
            Effect = effect,
            EffectAmount = effect.ExValue,
            EffectSnapshot = effect.ExValue.Snapshot(),
            LimitTargetHeroType = effect.Hero,
            LimitTargetAffinity = skill.GetSkillAffinity(effect),
            Flyoff = skill.Flyoff is "" ? null : skill.Flyoff,
            Single = !HitsAll(effect.Type),
            Pierce = Pierces(effect.Type),
        };
        // Types without a case, such as DamageMultipleFlat, keep the evaluated value as the amount
        // and the defaults of SkillAttack.
        switch (effect.Type)
        {
            case Damage or DamagePierce or DamageExact:
                (attack.Type, attack.Count, attack.Exact) = (BattleController.SkillAttackType.Expression, effect.ExCount, effect.Type == DamageExact);
                break;
            // The amount stays a fraction here; the hero's attack isn't multiplied in, unlike
            // health and recovery below.
            case DamageSingleAttackPercent or DamageSingleAttackPercentPierce or DamageMultipleAttackPercent or DamageMultipleAttackPercentPierce:
                attack.Flat = false;
                break;
            case DamageSingleHealthPercent or DamageSingleHealthPercentPierce or DamageMultipleHealthPercent or DamageMultipleHealthPercentPierce:
                (attack.Type, attack.Flat) = (BattleController.SkillAttackType.Health, false);
                break;
            case DamageSingleGemsFlat or DamageSingleGemsFlatPierce or DamageMultipleGemsFlat or DamageMultipleGemsFlatPierce:
                (attack.Type, attack.Flat) = (BattleController.SkillAttackType.Gems, false);
                // With a value of 50 and 4 gems the amount becomes 200 and the coefficient 4. A
                // count of 0 gives an attack of 0.
                Multiply(skill.LastGemCount);
                break;
            case DamageSingleHPPercent or DamageSingleHPPercentPierce or DamageMultipleHPPercent or DamageMultipleHPPercentPierce:
                // The percentage becomes points at once: 0.2 of 1500 health gives 300. Flat
                // therefore keeps its default, as it does for recovery.
                Multiply(skill.Owner.HealthPoints);
                break;
            case DamageSingleRCVPercent or DamageSingleRCVPercentPierce or DamageMultipleRCVPercent or DamageMultipleRCVPercentPierce:
                Multiply(skill.Owner.HealthRecoveryPoints);
                break;
        }
        return attack;

        // Starts from the evaluated value, not from attack.Amount, so a second call would replace
        // the first factor instead of compounding it. The factor is kept beside the product.
        void Multiply(double factor) => (attack.Amount, attack.EffectCoefficient) = (value * factor, factor);
    }

    /// <summary>
    /// A type missing from this list counts as single, which includes Damage, DamagePierce and
    /// DamageExact.
    /// </summary>
    private static bool HitsAll(SkillEffectType type) => type is
        DamageMultipleFlat or DamageMultipleFlatPierce or DamageMultipleAttackPercent or DamageMultipleAttackPercentPierce
        or DamageMultipleHealthPercent or DamageMultipleHealthPercentPierce or DamageMultipleGemsFlat or DamageMultipleGemsFlatPierce
        or DamageMultipleHPPercent or DamageMultipleHPPercentPierce or DamageMultipleRCVPercent or DamageMultipleRCVPercentPierce;

    /// <summary>
    /// DamageExact is absent, so it sets Exact but not Pierce.
    /// </summary>
    private static bool Pierces(SkillEffectType type) => type is
        DamagePierce or DamageSingleFlatPierce or DamageSingleAttackPercentPierce or DamageSingleHealthPercentPierce
        or DamageSingleGemsFlatPierce or DamageSingleHPPercentPierce or DamageSingleRCVPercentPierce
        or DamageMultipleFlatPierce or DamageMultipleAttackPercentPierce or DamageMultipleHealthPercentPierce
        or DamageMultipleGemsFlatPierce or DamageMultipleHPPercentPierce or DamageMultipleRCVPercentPierce;
}
