namespace QV.Config;

/// <summary>The changes to a hero's skills while an event is active.</summary>
public partial class HeroEventSkills : IConfigSetup
{
    public List<Skill> Skills { get; private set; } = [];

    public void Setup(Data data) => Skills = [.. SkillIds.Select(id => data.Skills[id])];
}
