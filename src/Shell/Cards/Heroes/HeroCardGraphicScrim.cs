using Vantorial.Engine;

namespace QV;

/// <summary>Darkens its graphic together with the card.</summary>
public sealed class HeroCardGraphicScrim : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        DarkenButton.Recolor(Object.Need<Drawable>(), scrimColor);
}
