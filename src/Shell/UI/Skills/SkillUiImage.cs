using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the icon of a skill.</summary>
public sealed class SkillUiImage : SkillUiElement
{
    public override void Setup(Skill? skill, Component source) => Object.GetOrAdd<AsyncImage>().Setup(skill?.IconAsset);
}
