using Vantorial.Engine;

namespace QV;

public sealed class HeroCard : ItemCard
{
    public Profile.Hero? LastConfiguredHero { get; private set; }

    public void Setup(Profile.Hero hero, Component source, bool showScrim, bool showSkin)
    {
        LastConfiguredHero = hero;
        ShowHero(hero.ConfigHeroId, "", showScrim);
    }
}
