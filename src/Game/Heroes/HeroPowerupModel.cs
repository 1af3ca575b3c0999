namespace QV;

/// <summary>Where materials are spent on the experience of a hero, a relic or a gambit.</summary>
public sealed class HeroPowerupModel : SceneModel
{
    /// <summary>Null for a relic.</summary>
    public string? HeroId { get; private init; }

    /// <summary>The relic or gambit. Null for a hero.</summary>
    public string? RelicId { get; private init; }

    public override Scene Scene => Scene.HeroPowerup;
    public override string Title => $"{(RelicId is null ? HeroPowerupController.HERO_POWERUP_TITLE : HeroPowerupController.RELIC_POWERUP_TITLE)}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "POWERUP";
    public override string AnalyticsDetails => HeroId ?? "";

    public static HeroPowerupModel ModelWithHero(Profile.Hero hero) => new() { HeroId = hero.HeroId };
    public static HeroPowerupModel ModelWithRelic(Profile.Relic relic) => new() { RelicId = relic.RelicId };
}
