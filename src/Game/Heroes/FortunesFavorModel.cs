using QV.Protocol;

namespace QV;

/// <summary>Draws for a bonus after a large power-up.</summary>
/// <param name="guid">Identifies the power-up, for analytics.</param>
public sealed class FortunesFavorModel(FortunesFavorSpin initialFortunesFavor, FavorType favorType, string guid) : SceneModel
{
    /// <summary>The state of the draws. Each one replaces it.</summary>
    public FortunesFavorSpin LastSpin { get; set; } = initialFortunesFavor;

    public FavorType FavorType => favorType;
    public string Guid => guid;

    /// <summary>Whether the player has seen the first draw.</summary>
    public bool HasAppeared { get; set; }

    /// <summary>In percent.</summary>
    public int BestReward { get; set; }

    public override Scene Scene => Scene.FortunesFavor;
    public override Interruptions Interruptions => Interruptions.None;
    public override string Title => $"{FortunesFavorController.FORTUNES_FAVOR_NAVIGATION_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "FORTUNES_FAVOR";
}
