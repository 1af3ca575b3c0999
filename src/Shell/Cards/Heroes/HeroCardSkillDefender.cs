using Vantorial.Engine;

namespace QV;

/// <summary>Shows the icon of the hero's first guild defence skill.</summary>
public sealed class HeroCardSkillDefender : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        ShowAsset(hero?.ConfigHero.DefenderSkills is [var skill, ..] ? ConfigManager.Data.Assets.GetValueOrDefault(skill.IconAssetId ?? "") : null, scrimColor);

    public override void Reset() => ResetAsset();
}
