namespace QV;

/// <summary>The next forms of a hero, with their prices.</summary>
/// <param name="cardPlace">Where the new card goes: to the page below.</param>
public sealed class HeroEvolutionSceneModel(string profileHeroId, CardPlace cardPlace) : SceneModel
{
    public string ProfileHeroId => profileHeroId;
    public CardPlace CardPlace => cardPlace;

    public override Scene Scene => Scene.HeroEvolution;
    public override string Title => $"{HeroEvolutionSceneController.HERO_EVOLUTION_EVOLVE_HEADER}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "HERO_EVO";
    public override string AnalyticsDetails => profileHeroId;

    /// <summary>A new release may lack the hero.</summary>
    public override bool IsOver => ProfileManager.Player?.Heroes?.ContainsKey(profileHeroId) != true;
}
