namespace QV;

/// <summary>Where potions and other heroes are spent on the experience of one.</summary>
public sealed class HeroPowerupModel : SceneModel
{
    public required string HeroId { get; init; }

    public override Scene Scene => Scene.HeroPowerup;
    public override string Title => $"{HeroPowerupController.HERO_POWERUP_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "POWERUP";
    public override string AnalyticsDetails => HeroId;

    public static HeroPowerupModel ModelWithHero(Profile.Hero hero) => new() { HeroId = hero.HeroId };
}
