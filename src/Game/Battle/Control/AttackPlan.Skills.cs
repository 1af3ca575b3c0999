using QV.Config;

namespace QV;

/// <summary>Applies the skills of both sides to an attack before it is added to a step.</summary>
internal sealed partial class AttackPlan
{
    /// <summary>Offers the damage of a planned attack to the heroes' skills, which may charge or trigger.</summary>
    /// <param name="teamSubject">Returns the subject of the team's trigger for each member.</param>
    public void TriggerDamageDealtSkills(GamerAttackData attack, double value, Func<BattleTeamHero, IExpressionContextProvider?> teamSubject)
    {
        foreach (var hero in Battle.MissionHeroes)
        {
            if (hero.IsKOd) continue;
            if (hero == attack.Hero) Offer(hero, SkillResolution.TriggerContext(SkillTriggerType.HeroDamageDealt, value, vs: hero));
            Offer(hero, SkillResolution.TriggerContext(SkillTriggerType.TeamDamageDealt, value, vs: teamSubject(hero)));
        }

        void Offer(BattleTeamHero hero, SkillTriggerContext context)
        {
            foreach (var skill in hero.Skills.ToArray())
                if (skill.TryTrigger(context)) StartRoutineFast(SkillTurns.NotifyTeamHeroSkillChargeChanged(skill));
        }
    }

    /// <summary>Applies enemy skills that blind the attacker, dodge, or convert damage.</summary>
    /// <param name="isAllEnemies">Whether the hero attacks all enemies at once. Then a single blinding skill is enough.</param>
    /// <param name="healingSink">Takes the attacks that heal the enemy by converted damage.</param>
    public void ApplyEnemyAttackEffects(GamerAttackData attack, bool isAllEnemies, Action<GamerAttackData> healingSink)
    {
        foreach (var skill in Battle.GetActiveEnemySkills())
        {
            using var context = Formulas.Push(skill);
            foreach (var effect in skill.BattleSkillEffects)
            {
                if (effect.Type == SkillEffectType.Blind && skill.HeroTarget == attack.Hero && Happens(skill, effect))
                {
                    Evade(attack, skill, "Blind");
                    if (isAllEnemies) return;
                    break;
                }
                if (effect.Type == SkillEffectType.Dodge && skill.EnemyTarget == attack.Enemy && RollsFor(skill, effect))
                {
                    Evade(attack, skill, "Dodge");
                    if (!isAllEnemies) break;
                }
                else if (effect.Type == SkillEffectType.ConvertDamage && skill.EnemyTarget == attack.Enemy) ConvertDamage(attack, effect, healingSink);
            }
        }

        // A chance of 0 means always.
        static bool Happens(AbstractSkill skill, SkillEffect effect) =>
            (float)effect.ExValue.Evaluated is var chance && (chance == 0 || chance >= skill.RandomRoll(effect));

        static bool RollsFor(AbstractSkill skill, SkillEffect effect)
        {
            skill.Roll(effect);
            return Happens(skill, effect);
        }
    }

    private static void Evade(GamerAttackData attack, AbstractSkill skill, string proxyEvent)
    {
        attack.AttackPoints = 0;
        attack.IsEvaded = true;
        skill.AddProxyEvent(proxyEvent);
    }

    /// <summary>A positive amount is the damage to convert; a negative one is the damage to leave, and the rest is converted.</summary>
    private static void ConvertDamage(GamerAttackData attack, SkillEffect effect, Action<GamerAttackData> healingSink)
    {
        var amount = effect.ExAmount.Evaluated;
        var converted = amount < 0 ? attack.AttackPoints + amount : Math.Min(amount, attack.AttackPoints);
        if (converted <= 0) return;
        attack.AttackPoints -= converted;
        var result = converted * effect.ExValue.Evaluated;
        if (result > 0) attack.AttackPoints += Math.Ceiling(result);
        else if (result < 0)
        {
            var healing = new GamerAttackData(attack) { FlyoffStyle = GamerAttackData.OldFlyoff, Flyoff = "" };
            healing.AttackPoints = healing.FlyoffPoints = Math.Floor(result);
            healingSink(healing);
        }
    }
}
