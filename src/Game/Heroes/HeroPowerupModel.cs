using QV.Config;

namespace QV;

/// <summary>Where materials are spent on the experience of a hero, a relic or a gambit.</summary>
public sealed class HeroPowerupModel : SceneModel
{
    /// <summary>Null for a relic.</summary>
    public string? HeroId { get; private init; }

    /// <summary>The relic or gambit. Null for a hero.</summary>
    public string? RelicId { get; private init; }

    public string Subtitle => $"{Texts.Subtitle}";

    public override Scene Scene => Scene.HeroPowerup;
    public override string Title => $"{Texts.Title}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "POWERUP";
    public override string AnalyticsDetails => HeroId ?? "";

    private (LocalizedString Title, LocalizedString Subtitle) Texts { get; init; }

    public static HeroPowerupModel ModelWithHero(Profile.Hero hero) =>
        new() { HeroId = hero.HeroId, Texts = (HeroPowerupController.HERO_POWERUP_TITLE, HeroPowerupController.HERO_POWERUP_SUBTITLE) };

    public static HeroPowerupModel ModelWithRelic(Profile.Relic relic) => new()
    {
        RelicId = relic.RelicId,
        Texts = relic.EquipType == EquipType.Gambit
            ? (HeroPowerupController.GAMBIT_POWERUP_TITLE, HeroPowerupController.GAMBIT_POWERUP_SUBTITLE)
            : (HeroPowerupController.RELIC_POWERUP_TITLE, HeroPowerupController.RELIC_POWERUP_SUBTITLE),
    };
}
