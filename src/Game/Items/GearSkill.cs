using QV.Config;

namespace QV;

/// <summary>A skill of a relic or a scroll. Its texts contain the gear's power.</summary>
public sealed class GearSkill(ISkillDescriptor skill, Profile.Relic? relic, Scroll? scroll)
{
    public ISkillDescriptor Skill => skill;
    public double Power => relic?.SkillPower ?? scroll?.SkillPower ?? 1;
}
