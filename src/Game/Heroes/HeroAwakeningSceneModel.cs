using QV.Profile;

namespace QV;

/// <summary>Awakens a hero by spending a duplicate of it.</summary>
/// <param name="cardPlace">Where the awakened card goes: to the page below.</param>
public sealed class HeroAwakeningSceneModel(Hero hero, CardPlace cardPlace) : SceneModel
{
    /// <summary>As it was when the screen was last shown.</summary>
    public Hero Hero { get; private set; } = hero;

    public CardPlace CardPlace => cardPlace;

    /// <summary>The heroes that can be spent now.</summary>
    public List<string> EligibleHeroIds => Hero.CompatibleAwakenHeroIds();

    /// <summary>The id of the hero to spend.</summary>
    public string? SelectedHeroId { get; set; }

    public override Scene Scene => Scene.HeroAwakening;
    public override string Title => $"{HeroAwakeningSceneController.AWAKEN_HERO}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndCurrencies;
    public override string NavigationBarContext => "AWAKENING";
    public override string AnalyticsDetails => Hero.HeroId;

    /// <summary>The hero may have been sold or spent while another screen was open.</summary>
    public override bool IsOver => ProfileManager.Player?.Heroes?.ContainsKey(Hero.HeroId) != true;

    /// <summary>Adopts what has changed while other screens were open.</summary>
    public void Refresh()
    {
        Hero = ProfileManager.Player?.Heroes?.GetValueOrDefault(Hero.HeroId)?.Clone() ?? Hero;
        if (SelectedHeroId is { } selected && !EligibleHeroIds.Contains(selected)) SelectedHeroId = null;
    }
}
