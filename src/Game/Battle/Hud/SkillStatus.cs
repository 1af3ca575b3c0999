using Vantorial.Engine;

namespace QV;

/// <summary>Shows the state of a skill, such as its turns, on a status icon.</summary>
public partial class SkillStatus : Component
{
    public AbstractSkill? Skill { get; set; }
}
