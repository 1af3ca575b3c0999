using QV.Config;

namespace QV.Profile;

/// <summary>
/// The two badges on hero cards in player-versus-player modes, each with an icon and a short text. They are derived
/// from the skills that the hero would have in such a battle.
/// </summary>
public partial class Hero
{
    /// <summary>The limit of skills to process, which stops skills that create each other endlessly.</summary>
    private const int MaxSkills = 1000;

    /// <summary>The icon, or null if no skill has the badge's type. The text is empty then.</summary>
    public Asset? LeftIcon { get; set; }
    public string? LeftSubString { get; set; }

    /// <inheritdoc cref="LeftIcon"/>
    public Asset? RightIcon { get; set; }
    public string? RightSubString { get; set; }

    /// <param name="activity">Null to clear the badges.</param>
    /// <param name="heroesOnTeam">The team, whose leader and helper contribute their leader skills. Only for attackers, like the scrolls.</param>
    /// <param name="additionalSkillIds">Additional enemy skills, only for defenders.</param>
    public void ConfigureForPvpActivity(
        IPvpActivity? activity, List<Relic> withRelics, bool useAttackerIcons,
        List<Hero>? heroesOnTeam = null, int leaderIndex = -1, int helperIndex = -1, List<Scroll>? scrolls = null, List<string>? additionalSkillIds = null)
    {
        ClearPvpBadges();
        if (activity is null || _data!.Context.BattleModels is not { } battle) return;
        if (useAttackerIcons)
        {
            var fighter = battle.CreateTeamHero(this, activity.AttackerSituationIds);
            var lenders = (heroesOnTeam ?? []).Where((hero, index) => hero != this && (index == leaderIndex || index == helperIndex));
            var skills = SkillsOfLeaders(fighter, lenders).Concat(fighter.Skills)
                .Concat(SkillsOfGear(fighter, activity.AttackerSituationIds, withRelics, scrolls ?? []));
            ShowBadges(fighter, skills, activity.AttackerSituationIds, activity.AttackerIconLeft, activity.AttackerIconRight);
        }
        else
        {
            var relics = withRelics.FindAll(relic => IsOfUse(relic.ConfigRelic, activity.DefenderSituationIds));
            var fighter = battle.CreateDefender(this, relics);
            var skills = fighter.Skills.Concat((additionalSkillIds ?? []).Select(id => fighter.CreateSkill(_data.EnemySkills[id])));
            ShowBadges(fighter, skills, activity.DefenderSituationIds, activity.DefenderIconLeft, activity.DefenderIconRight);
        }
    }

    /// <summary>Other screens call it before they show the hero's card, since badges stay after a battle between players.</summary>
    public void ClearPvpBadges()
    {
        LeftIcon = null;
        LeftSubString = "";
        RightIcon = null;
        RightSubString = "";
    }

    /// <summary>Changes a variable, as defined by a skill's effect.</summary>
    public void ManipulateVar(IExpressionContextProvider skill, SkillEffect effect)
    {
        var formulas = _data!.SharedExpressionContext;
        using var context = formulas.Push(skill);
        var (id, value) = (effect.ExprVar!, effect.ExValue.Evaluated);
        var owner = formulas.GetContext(id);
        switch (effect.Type)
        {
            case SkillEffectType.SetVar: owner.SetVariable(id, value); break;
            case SkillEffectType.ResetVar: owner.ResetVariable(id); break;
            case SkillEffectType.AddVar: owner.AddVariable(id, value == 0 ? 1 : value); break;
            case SkillEffectType.SubVar: owner.SubVariable(id, value == 0 ? 1 : value); break;
            case SkillEffectType.ScaleVar: owner.ScaleVariable(id, value); break;
            case SkillEffectType.ClampVar: owner.ClampVariable(id, value); break;
        }
    }

    private IEnumerable<IBattleSkill> SkillsOfLeaders(ISkillOwner<Skill> owner, IEnumerable<Hero> leaders) =>
        from leader in leaders
        let skill = Config.Hero.KindOf(leader).LeaderSkill
        where skill is not null && skill.CanApplyToHero(ConfigHero, targetSelf: false, gearTarget: null)
        select owner.CreateSkill(skill);

    private IEnumerable<IBattleSkill> SkillsOfGear(ISkillOwner<Skill> owner, List<string> situations, List<Relic> relics, List<Scroll> scrolls)
    {
        foreach (var relic in relics)
            foreach (var skill in SkillsOf(relic.ConfigRelic))
            {
                (skill.Power, skill.Relic) = (relic.SkillPower, relic);
                yield return skill;
            }
        foreach (var scroll in scrolls)
            foreach (var skill in SkillsOf(scroll))
            {
                (skill.Power, skill.Scroll) = (scroll.SkillPower, scroll);
                yield return skill;
            }

        IEnumerable<IBattleSkill> SkillsOf(IGear gear) => IsOfUse(gear, situations)
            ? gear.Skills.Where(skill => skill.CanApplyToHero(ConfigHero, targetSelf: false, gear.GearTarget)).Select(owner.CreateSkill)
            : [];
    }

    /// <summary>Applies passive skills, including those that they create. Each icon and each text comes from the first matching skill.</summary>
    private void ShowBadges(IExpressionContextProvider owner, IEnumerable<IBattleSkill> skills, List<string> situations, string leftType, string rightType)
    {
        var waiting = new Queue<IBattleSkill>(skills);
        IBattleSkill? left = null, right = null;
        var formulas = _data!.SharedExpressionContext;
        using var model = formulas.Push(owner);
        for (var played = 0; played < MaxSkills && waiting.TryDequeue(out var skill); played++)
        {
            var desc = skill.SkillDesc;
            // Only hero skills are restricted to situations.
            if (desc is Skill { SituationIds: var limits } && !Situation.SkillAppliesToSituations(limits, situations)) continue;
            var (isLeft, isRight) = (desc.TypeSet.Intersects(leftType), desc.TypeSet.Intersects(rightType));
            if (isLeft) LeftIcon ??= desc.GetIconAssetForAffinity((int)ConfigHero.AffinityId);
            if (isRight) RightIcon ??= desc.GetIconAssetForAffinity((int)ConfigHero.AffinityId);
            if (!IsPassive(desc)) continue;

            using var context = formulas.Push(skill);
            foreach (var effect in desc.SkillEffects!)
                switch (effect.Type)
                {
                    case SkillEffectType.UI when !desc.HideInUi:
                        if (isLeft && left is null) left = skill;
                        else if (isRight) right ??= skill;
                        break;
                    case SkillEffectType.NewSkill or SkillEffectType.SubSkill:
                        skill.VsTarget = owner;
                        foreach (var subSkill in skill.CreateSubSkills(effect, menu: true)) waiting.Enqueue(subSkill);
                        break;
                    case >= SkillEffectType.SetVar and <= SkillEffectType.ClampVar:
                        ManipulateVar(skill, effect);
                        break;
                }
        }
        LeftSubString = left?.SkillDesc.GetFormattedDescription(left.Power) ?? "";
        RightSubString = right?.SkillDesc.GetFormattedDescription(right.Power) ?? "";
    }

    private static bool IsOfUse(IGear gear, List<string> situations) => Situation.SkillAppliesToSituations(gear.GearSituation?.SituationIds, situations);

    /// <summary>Whether the skill is active from the start, without a trigger.</summary>
    private static bool IsPassive(ISkillDescriptor skill) => skill switch
    {
        Skill { SkillTriggers: { Count: > 0 } triggers } =>
            triggers.TrueForAll(static trigger => trigger.Type is SkillTriggerType.Always or SkillTriggerType.OnInstance),
        EnemySkill { SkillTriggers: { Count: > 0 } triggers } => triggers.TrueForAll(
            static trigger => trigger.Type is EnemySkillTriggerType.Always or EnemySkillTriggerType.OnInstance or EnemySkillTriggerType.SelfBirth),
        _ => false,
    };
}
