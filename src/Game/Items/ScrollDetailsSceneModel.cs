using QV.Config;

namespace QV;

/// <summary>Shows scrolls. The caller decides which actions are available.</summary>
public sealed class ScrollDetailsSceneModel : SceneModel
{
    public enum ButtonType { Swap, Sell, Equip, Unequip }

    /// <param name="OverrideText">Replaces the usual text. A Sell button keeps its own.</param>
    /// <param name="OverrideCallback">Gets the shown scroll before the usual action.</param>
    /// <param name="SuppressDefaultCallback">Whether to leave out the usual action.</param>
    public readonly record struct ButtonInfo(ButtonType Type, LocalizedString? OverrideText = null, Action<Scroll>? OverrideCallback = null,
        bool SuppressDefaultCallback = false)
    {
        public static implicit operator ButtonInfo(ButtonType type) => new(type);
    }

    /// <summary>Whether the cards show how many the player has, and not <see cref="NonOwnedAmounts"/>.</summary>
    public bool IsOwned { get; init; } = true;

    public required Scroll[] Scrolls { get; set; }

    /// <summary>One for each scroll.</summary>
    public long[] NonOwnedAmounts { get; init; } = [];

    public int ScrollIndex { get; set; }

    /// <summary>The scroll that Equip replaces. If null, the scroll is added.</summary>
    public Scroll? ScrollToSwapOut { get; init; }

    /// <summary>Hides the dots even if there are several scrolls.</summary>
    public bool DisablePagingIndicator { get; init; } = true;

    /// <summary>The scrolls for the upcoming battle. Needed for all buttons but Sell.</summary>
    public ScrollEquipUtil? ScrollUtil { get; init; }

    /// <summary>At most three are shown.</summary>
    public ButtonInfo[] Buttons { get; init; } = [];

    public Scroll? CurrentScroll => Scrolls.ElementAtOrDefault(ScrollIndex);

    public override Scene Scene => Scene.ScrollDetails;
    public override string Title => $"{ScrollDetailsSceneController.SCROLL_DETAILS_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "SCROLL_DETAILS";
    public override string AnalyticsDetails => CurrentScroll?.ScrollId ?? "";

    private static OrderedMap<string, Scroll> All => ConfigManager.Data.Scrolls;

    /// <summary>A number of scrolls, as won or offered.</summary>
    /// <param name="argument">"scroll/amount"</param>
    [Place("ScrollRewards"), Place("ScrollDetails")]
    public static SceneModel? ForReward(string argument) =>
        argument.Split('/', ':') is [var id, var number, ..] && All.TryGetValue(id, out var scroll) && long.TryParse(number, out var amount)
            ? Preview(scroll, amount)
            : null;

    /// <summary>How many the player has.</summary>
    [Place("ScrollBalance")]
    public static SceneModel? ForBalance(string id) => All.TryGetValue(id, out var scroll) ? new ScrollDetailsSceneModel { Scrolls = [scroll] } : null;

    public static ScrollDetailsSceneModel Preview(Scroll scroll, long amount) =>
        new() { IsOwned = false, Scrolls = [scroll], NonOwnedAmounts = [amount], DisablePagingIndicator = false };

    /// <summary>The player's own scrolls, on the page of one of them. They can be sold.</summary>
    public static ScrollDetailsSceneModel ForList(IEnumerable<Scroll> scrolls, Scroll shown)
    {
        Scroll[] list = [.. scrolls];
        return new() { Scrolls = list, ScrollIndex = Math.Max(0, Array.IndexOf(list, shown)), DisablePagingIndicator = false, Buttons = [ButtonType.Sell] };
    }
}
