using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if that PvP skill badge has an icon.</summary>
public sealed class HeroCardSkillPvPVisibility : HeroCardElement
{
    [Set] public HeroCardSkillPvP.IconPosition Position { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        Object.Active = (Position == HeroCardSkillPvP.IconPosition.Left ? hero?.LeftIcon : hero?.RightIcon) is not null;
}
