using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Content;

/// <summary>Finds effects that are valid, but would do nothing in battle, or something else than described.</summary>
internal static class BattleCheck
{
    private static readonly ExprOp[] OfTarget = [ExprOp.tRHP, ExprOp.tMHP, ExprOp.tATK, ExprOp.tRCV];

    private static readonly SkillEffectType[] Blows = [Damage, DamagePierce, DamageExact];

    public static IEnumerable<string> Check(Data data)
    {
        // A skill that is created for a certain hero or enemy is bound to it. Skills of enemies are always bound.
        var bound = data.Skills.Values.SelectMany(skill => skill.SkillEffects!)
            .Where(effect => effect.VsEnemies is not null || effect.VsHeroes is not null).SelectMany(CreatedSkills)
            .Concat(data.EnemySkills.Values.SelectMany(skill => skill.SkillEffects!).SelectMany(CreatedSkills)).ToHashSet();
        foreach (var (id, skill) in data.Skills)
            foreach (var problem in OfHero(skill, bound.Contains(id)).Concat(OfAny(skill, bound.Contains(id))))
                yield return $"{nameof(data.Skills)}[{id}]: {problem}";
        foreach (var (id, skill) in data.EnemySkills)
            foreach (var problem in OfEnemy(skill, bound.Contains(id)).Concat(OfAny(skill, bound.Contains(id))))
                yield return $"{nameof(data.EnemySkills)}[{id}]: {problem}";
    }

    private static IEnumerable<string> OfAny(ISkillDescriptor skill, bool isBound)
    {
        var text = (skill as Skill)?.Description.Value ?? (skill as EnemySkill)?.Description.Value ?? "";
        foreach (var effect in skill.SkillEffects!)
        {
            if (!isBound && Formulas(effect).SelectMany(formula => formula.Terms).FirstOrDefault(term => OfTarget.Contains(term.Stat)) is { } term)
                yield return $"{term.Stat} is 0 without a target; let {effect.Type} be done by a skill that this one makes for somebody";
            if (effect.Type is DischargeHero or KnockoutHero && effect.Count is null
                && (text.Contains("the heroes", StringComparison.Ordinal) || text.Contains("all heroes", StringComparison.Ordinal)))
                yield return $"\"{text}\" is for all, and {effect.Type} without a count reaches one";
            if (effect.Type == DispelEnemySkills && effect.Count is null && text.Contains("every", StringComparison.Ordinal))
                yield return $"\"{text}\" is for all, and {effect.Type} without a count lifts one";
        }
    }

    private static IEnumerable<string> OfHero(Skill skill, bool isBound)
    {
        var types = skill.SkillEffects!.ConvertAll(effect => effect.Type);
        if (skill.SkillTriggers!.Exists(trigger => trigger is { Type: SkillTriggerType.Match, Value: > 0 }))
            yield return "smaller matches fill the skill, and a full one hears of no match any more";
        if (skill.SkillEffects!.Exists(effect => effect is { Type: DispelEnemySkills, Skill: SkillTypeIds.Stun })
            && !skill.Tree.SelectMany(part => part.SkillEffects!).Any(effect => effect.Type == KnockoutEx))
            yield return "a knock-out is over at once, so lifting it wakes nobody; KnockoutEx with a negative duration does";
        if (skill.SkillEffects!.SelectMany(Formulas).SelectMany(formula => formula.Terms).Any(term => term.Stat == ExprOp.LVL))
            yield return $"in battle LVL is the level of whoever is struck; ${Effects.Level} is the hero's";
        if (isBound || !types.Exists(Blows.Contains)) yield break;
        if (types.Contains(ActiveTurns)) yield return "its blows end when the last one struck has fallen; let SubSkill make a skill for every enemy";
        if (types.Contains(TurnIncreaseSingle))
            yield return "TurnIncreaseSingle meets another enemy than the blow; let NewSkill make a skill for one that does both";
    }

    private static IEnumerable<string> OfEnemy(EnemySkill skill, bool isBound)
    {
        var types = skill.SkillEffects!.ConvertAll(effect => effect.Type);
        if (skill.SkillEffects!.Exists(effect => effect.Type == DefensePercent && effect.ExValue.Evaluated < 1))
            yield return "DefensePercent below 1 thins the armour; ModifyRes with a negative value keeps damage off";
        if (skill.SkillEffects!.Exists(effect => effect.Type is GemPoison or GemLeech && effect.Duration is null))
            yield return "without a duration, the gems recover before the player can match them";
        if (!isBound && types.Contains(HealEnemy)) yield return "HealEnemy finds nobody; let NewSkill make a skill for whoever is to be healed";
    }

    private static IEnumerable<string> CreatedSkills(SkillEffect effect) => effect.Skillids ?? [];

    /// <summary>Returns the formulas that the battle evaluates. The others are for descriptions.</summary>
    private static IEnumerable<Expression> Formulas(SkillEffect effect) =>
        from formula in (Expression?[])[effect.Value, effect.Turns, effect.Count, effect.Duration, .. effect.Power ?? []]
        where formula is not null
        select formula;
}
