using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class SkillUiElement : Component
{
    /// <inheritdoc cref="SkillUi.Setup"/>
    public abstract void Setup(Skill? skill, Component source);
}
