using Vantorial.Engine;

namespace QV;

/// <summary>The words of one of the two badges that tell what the hero does against other players.</summary>
public sealed class HeroCardSkillPvPSubString : HeroCardElement
{
    public enum SubStringPosition { Left, Right }

    [Set] public SubStringPosition Position { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        Object.Need<Label>().Text = (Position == SubStringPosition.Left ? hero?.LeftSubString : hero?.RightSubString) ?? "";

    public override void Reset() => Object.Need<Label>().Text = "";
}
