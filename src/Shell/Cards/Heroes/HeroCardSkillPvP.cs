using Vantorial.Engine;

namespace QV;

/// <summary>Shows the icon of one of the hero's two PvP skill badges.</summary>
public sealed class HeroCardSkillPvP : HeroCardElement
{
    public enum IconPosition { Left, Right }

    [Set] public IconPosition Position { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        ShowAsset(Position == IconPosition.Left ? hero?.LeftIcon : hero?.RightIcon, scrimColor);

    public override void Reset() => ResetAsset();
}
