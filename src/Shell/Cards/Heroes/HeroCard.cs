using Vantorial.Engine;

namespace QV;

public sealed class HeroCard : ItemCard<HeroCardElement>
{
    public Profile.Hero? LastConfiguredHero { get; set; }

    /// <summary>The colour of the card when it is set up with a scrim.</summary>
    [Set] public Color ScrimColor { get; set; } = Grey;

    /// <param name="hero">Null shows an empty card.</param>
    /// <param name="source">The screen or view that shows the card.</param>
    public void Setup(Profile.Hero? hero, Component source, bool showScrim, bool showSkin)
    {
        LastConfiguredHero = hero;
        // Heroes that this release doesn't know are shown as an empty card.
        if (hero?.ConfigHero is null) hero = null;
        var (texts, color) = (new HeroCardTexts(hero, showSkin), showScrim ? ScrimColor : Color.White);
        foreach (var element in Elements)
        {
            element.ShowSkin = showSkin;
            element.Setup(hero, source, texts, color);
        }
    }

    public override void ResetForPool()
    {
        (ScrimColor, LastConfiguredHero) = (Grey, null);
        foreach (var badge in Object.GetAllBelow<HeroCardLeaderBadge>(inactiveToo: true)) badge.Object.Active = false;
        base.ResetForPool();
    }
}
