using Vantorial.Engine;

namespace QV;

/// <summary>The icon of the first skill with which the hero defends the guild.</summary>
public sealed class HeroCardSkillDefender : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        ShowAsset(hero?.ConfigHero.DefenderSkills is [var skill, ..] ? ConfigManager.Data.Assets.GetValueOrDefault(skill.IconAssetId ?? "") : null, scrimColor);

    public override void Reset() => ResetAsset();
}
