using Vantorial.Engine;

namespace QV;

public sealed class HeroCardTextAffinityColor : HeroCardText
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        base.Setup(hero, source, texts, scrimColor);
        DarkenButton.Recolor(Label, (hero?.ConfigHero.AffinityId.GetTextColor() ?? Color.White) * scrimColor);
    }
}
