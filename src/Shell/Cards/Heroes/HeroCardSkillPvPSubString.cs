using Vantorial.Engine;

namespace QV;

/// <summary>Shows the text of one of the hero's two PvP skill badges.</summary>
public sealed class HeroCardSkillPvPSubString : HeroCardElement
{
    public enum SubStringPosition { Left, Right }

    [Set] public SubStringPosition Position { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        Object.Need<Label>().Text = (Position == SubStringPosition.Left ? hero?.LeftSubString : hero?.RightSubString) ?? "";

    public override void Reset() => Object.Need<Label>().Text = "";
}
