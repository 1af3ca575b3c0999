namespace QV.Config;

/// <summary>What an event changes about a hero while it is on.</summary>
public partial class HeroEventSkills : IConfigSetup
{
    public List<Skill> Skills { get; private set; } = [];

    public void Setup(Data data) => Skills = [.. SkillIds.Select(id => data.Skills[id])];
}
