using Vantorial.Engine;

namespace QV;

public sealed class HeroCard : ItemCard
{
    public Profile.Hero? LastConfiguredHero { get; private set; }

    /// <summary>Shows the hero in a window, where the card has one.</summary>
    public HeroPortrait? Portrait => Get<HeroPortrait>();

    public void Setup(Profile.Hero hero, Component source, bool showScrim, bool showSkin)
    {
        LastConfiguredHero = hero;
        if (Portrait.Live() is not { } portrait)
        {
            ShowHero(hero.ConfigHeroId, "", showScrim);
            return;
        }
        portrait.Show(hero, showSkin);
        portrait.Tint(showScrim ? ScrimColor : Color.White);
    }
}
