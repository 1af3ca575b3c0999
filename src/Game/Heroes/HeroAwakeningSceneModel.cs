using QV.Profile;

namespace QV;

/// <summary>Awakens a hero by spending a duplicate of it.</summary>
/// <param name="hero">As it was when the screen was opened.</param>
/// <param name="cardPlace">Where the awakened card goes: to the page below.</param>
public sealed class HeroAwakeningSceneModel(Hero hero, CardPlace cardPlace) : SceneModel
{
    public Hero Hero => hero;
    public CardPlace CardPlace => cardPlace;
    public List<string> EligibleHeroIds { get; } = hero.CompatibleAwakenHeroIds();

    /// <summary>The id of the hero to spend.</summary>
    public string? SelectedHeroId { get; set; }

    public override Scene Scene => Scene.HeroAwakening;
    public override string Title => $"{HeroAwakeningSceneController.AWAKEN_HERO}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndCurrencies;
    public override string NavigationBarContext => "AWAKENING";
    public override string AnalyticsDetails => hero.HeroId;
}
