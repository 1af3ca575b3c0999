namespace QV;

/// <summary>Selects cards to sell, starting with the one that the player has opened.</summary>
public sealed class SellSelectionModel : SceneModel
{
    public enum SellMode { Hero, Relic, Scroll, Gambit }

    private SellSelectionModel(SellMode mode, string selectedId) => (Mode, SelectedId) = (mode, selectedId);

    public SellMode Mode { get; }

    /// <summary>The hero, relic or scroll that the screen was opened from.</summary>
    public string SelectedId { get; }

    /// <summary>Called after the sale if that card was sold, so that its details screen can be closed.</summary>
    public Action? SoldSelectedItemCallback { get; init; }

    public override Scene Scene => Scene.SellSelection;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "SELL_SELECT";

    public static SellSelectionModel ModelWithHero(Profile.Hero? hero, Action? sold = null) =>
        new(SellMode.Hero, hero?.HeroId ?? "") { SoldSelectedItemCallback = sold };
    public static SellSelectionModel ModelWithRelic(Profile.Relic? relic, Action? sold = null) =>
        new(SellMode.Relic, relic?.RelicId ?? "") { SoldSelectedItemCallback = sold };
    public static SellSelectionModel ModelWithGambit(Profile.Relic? relic, Action? sold = null) =>
        new(SellMode.Gambit, relic?.RelicId ?? "") { SoldSelectedItemCallback = sold };
    public static SellSelectionModel ModelWithScroll(Config.Scroll? scroll, Action? sold = null) =>
        new(SellMode.Scroll, scroll?.ScrollId ?? "") { SoldSelectedItemCallback = sold };
}
