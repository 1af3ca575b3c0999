using Vantorial.Engine;

namespace QV;

/// <summary>A text with a gradient from white to the affinity's colour.</summary>
public sealed class HeroCardGradientText : HeroCardText
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        base.Setup(hero, source, texts, scrimColor);
        var foot = hero?.ConfigHero.AffinityId.GetTextColor() ?? Color.White;
        Label.Gradient = new(Color.White, Color.White, foot, foot);
    }
}
