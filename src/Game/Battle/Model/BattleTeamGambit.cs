using QV.Config;

namespace QV;

/// <summary>A member without a hero: it stands for a gambit of the team, and has its skills.</summary>
public sealed class BattleTeamGambit : BattleTeamHero
{
    public Profile.Relic? ProfileRelic { get; }
    public Relic? ConfigRelic => ProfileRelic?.ConfigRelic;

    public BattleTeamGambit(Data data, Profile.Relic? profileRelic) : base(data) => (ProfileRelic, IsProxy) = (profileRelic, false);

    public override string Display => $"{ConfigRelic?.Display}";

    /// <summary>The affinity of the gems that charge it. Without such gems, that of the leader.</summary>
    public override AffinityID AttackAffinity => ActiveSkill?.Skill.ChargeAffinityId is { } gems and not AffinityID.Any ? gems : LeaderAffinity;

    /// <summary>Creates the skills. The active skill doesn't depend on situations.</summary>
    public override void CreateSkills(List<string> situationIds)
    {
        if (ConfigRelic is not { } kind) return;
        var active = string.IsNullOrEmpty(kind.ActiveSkillId) ? null : Data.Skills[kind.ActiveSkillId];
        foreach (var skill in kind.Skills)
            if (Situation.SkillAppliesToSituations(skill.SituationIds, situationIds)) Make(skill);
        if (ActiveSkill is null && active is not null) Make(active);
        if (Data.Settings.ActiveSkillsAreMultiproc) ActiveSkill?.SetMultiProc(true);

        void Make(Skill skill)
        {
            var battleSkill = new BattleHeroSkill(null, skill, this, AbstractSkill.OwnPower, AbstractSkill.EndlessLife)
            { Power = ProfileRelic!.SkillPower, Relic = ProfileRelic };
            battleSkill.LoadSkillData();
            AddSkill(battleSkill);
            if (skill == active) ActiveSkill = battleSkill;
        }
    }

    public override bool TryGetValue(ExprOp key, out double value)
    {
        value = key switch { ExprOp.LVL => ProfileRelic?.Level ?? 0, ExprOp.POW => ProfileRelic?.SkillPower ?? 0, _ => 0 };
        return key is ExprOp.LVL or ExprOp.POW;
    }

    /// <summary>Returns a variable. "knockout" is always 0, since gambits can't be knocked out.</summary>
    public override double GetVar(string exprVarId) => exprVarId == "knockout" && ActiveSkill is not null ? 0 : base.GetVar(exprVarId);

    /// <inheritdoc cref="GetVar"/>
    public override void SetVar(string exprVarId, double value)
    {
        if (exprVarId != "knockout" || ActiveSkill is null) base.SetVar(exprVarId, value);
    }

    public override string ToString() => $"<BattleTeamGambit relic:{ProfileRelic?.RelicId}/{ProfileRelic?.ConfigRelicId}>";
}
