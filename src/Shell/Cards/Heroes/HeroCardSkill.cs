using Vantorial.Engine;

namespace QV;

/// <summary>Shows the icon of the active skill or the leader skill.</summary>
public sealed class HeroCardSkill : HeroCardElement
{
    [Set] public bool LeaderSkill { get; init; }

    /// <summary>Whether an event may show its own icon.</summary>
    [Set] public bool UseOverrideIcon { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        ShowAsset(hero is null or { IsDisplayUnknown: true } ? null
            : LeaderSkill ? hero.ConfigHero.CurrentLeaderSkillIconAsset(UseOverrideIcon)
            : hero.ConfigHero.CurrentActiveSkillIconAsset(UseOverrideIcon), scrimColor);

    public override void Reset() => ResetAsset();
}
