using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a skill outside of battles. Fills all <see cref="SkillUiElement"/>s below it.</summary>
public sealed class SkillUi : Component
{
    /// <param name="skill">Null for none.</param>
    /// <param name="source">Runs the asset loads.</param>
    public void Setup(Skill? skill, Component source)
    {
        foreach (var element in Object.GetAllBelow<SkillUiElement>(inactiveToo: true)) element.Setup(skill, source);
    }
}
