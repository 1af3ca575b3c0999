namespace QV;

/// <summary>Shows a single hero on a stage.</summary>
public sealed class AnimatedHeroDetailsSceneModel(Profile.Hero hero) : SceneModel
{
    public Profile.Hero Hero => hero;

    public override Scene Scene => Scene.AnimatedHeroDetails;
    public override string Title => hero.Display!;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "ANIMATED_HERO_DETAILS";
    public override string AnalyticsDetails => hero.ConfigHeroId;
}
