using Vantorial.Engine;

namespace QV;

/// <summary>Shows the picture of a status icon in the image beside it.</summary>
public abstract class SkillStatusSprite : SkillStatus
{
    public override AbstractSkill? Skill { get; set; }
    public override string? ExprVarId { get; set; }

    public abstract void InjectSprite(Picture? picture);
}
