using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol.Leaderboard;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A leaderboard of players or guilds. Rows are fetched while the player scrolls, one page at a time, before the known
/// ones end.
/// </summary>
public abstract class StandingsSceneController<TModel, TPage, TRow> : SceneController<TModel>, ILateUpdate
    where TModel : StandingsSceneModel where TPage : Record, ILeaderboardPage<TRow>, new() where TRow : class
{
    private const float FadeSeconds = 0.1f, RewardsMargin = 10, TabBannerWidth = 25;
    private const string TabBanner = "leaderboards/tabBanner", TabTrophy = "leaderboards/tabTrophy";

    private TableSections _table = null!;
    private ObjectPool _rows = null!;
    private bool _isReady, _isFetching;

    /// <summary>The scroll position for which the known rows are enough.</summary>
    private float _checkedPosition = -1;

    private DateTime _placementTextUntil;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The tabs, on a shelf above the list.</summary>
    [Set] public required SegmentedBar SegmentedBar { get; init; }

    /// <summary>The tabs with their shelf. The list takes their place if there is only one.</summary>
    [Set] public required SceneObject Shelf { get; init; }

    /// <summary>The list, which fades while the tab changes.</summary>
    [Set] public required Group List { get; init; }

    [Set] public required EventInfoBanner EventInfoBanner { get; init; }

    /// <summary>Counts down to the next phase. The bar at the top shows its text.</summary>
    [Set] public required Label SubtitleTimer { get; init; }

    /// <summary>Shown in place of the own league before the first score.</summary>
    [Set] public required SceneObject Placement { get; init; }
    [Set] public required Label LeaguePlacementText { get; init; }
    [Set] public required DarkenButton ProvisionalRewardsButton { get; init; }

    /// <summary>The parent of what is out of view.</summary>
    [Set] public required SceneObject EmptyPanel { get; init; }

    protected BannerPools Banners { get; private set; } = null!;

    protected abstract StandingsSource<TPage, TRow>? OwnSource { get; }
    protected abstract StandingsSource<TPage, TRow>? TopSource { get; }

    /// <summary>The template of a row.</summary>
    protected abstract string RowTemplate { get; }

    /// <summary>Whether there is a text in place of the own league, since it has no place there.</summary>
    protected bool ShowPlacementText => OwnSource is { IsProvisionalLeague: true } or { ParsedInitialResponse: true, FocusedRibbonId: "" };

    private StandingsSource<TPage, TRow>? Source => Model.Mode switch
    {
        LeaderboardTab.OwnLeague => ShowPlacementText ? null : OwnSource,
        LeaderboardTab.TopLeague => TopSource,
        _ => null,
    };

    /// <summary>The league whose rewards are offered before the first score. Null for leaderboards without leagues.</summary>
    private ILeaderboardLeague? ProvisionalLeague =>
        OwnSource is { IsProvisionalLeague: true, League: { } own } ? own : Model.Leaderboard.HighestLeague;

    public override IEnumerator SetupAssetDependencies()
    {
        foreach (var source in new[] { OwnSource, TopSource }) source?.FetchInitialResponse();
        foreach (var source in new[] { OwnSource, TopSource })
            if (source is not null) yield return source.ParseInitialResponse();
        foreach (var league in Model.Leaderboard.AllLeagues.Concat(TopSource?.League is { } top ? [top] : []))
            foreach (var ribbon in league.AllRibbons) AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[ribbon.BannerAssetId]);
        if (Model.Leaderboard.LeagueTopRewardBannerAssetId is { Length: > 0 } banner) AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[banner]);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (OwnSource?.IsRefused == true || TopSource?.IsRefused == true)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        SetupNavigationBar();
        EventInfoBanner.Setup(Model.Leaderboard.EventIds, Model.Leaderboard.EventPhases);
        ChromeManager.Instance.Cards.OptimizeAllPoolsForUI(ObjectPool.DEFAULT_AUTO_INACTIVE_COUNT, MainPanel!);
        (Banners, _rows, _table) = (new(AssetLoader, EmptyPanel), ObjectPool.Of(RowTemplate, EmptyPanel), new(TableRect));
        ProvisionalRewardsButton.Setup(_ => OnProvisionalRewardsPressed());
        SetupTabs();
        // The list takes a frame of its own, and another one for its size.
        yield return null;
        yield return ShowTab();
        yield return null;
        _isReady = true;
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (!_isReady) yield break;
        TableRect.PlayRowEntrance();
        foreach (var own in TableRect.Object.GetAllBelow<OwnRowFlash>()) own.Play();
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        _isReady = false;
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        _table?.Recycle();
        ChromeManager.Instance.Cards.ResetOptimizeAllPoolsForUI();
    }

    public void LateUpdate()
    {
        if (!_isReady) return;
        if (NavigationBar.SubtitleText.Text != SubtitleTimer.Text) NavigationBar.ShowSubtitle(SubtitleTimer.Text);
        if (Placement.Active && ServerTimeManager.Instance.GetUTC() >= _placementTextUntil) RefreshPlacementText();
        if (Source is { DivisionTotal: > 0 } source) Fetch(source);
    }

    protected override void OnDestroyed()
    {
        _rows?.Destroy();
        Banners?.Destroy();
        base.OnDestroyed();
    }

    /// <summary>Returns the sections of a tab without standings.</summary>
    protected abstract IEnumerable<ITableDataSourceSectionProvider> FindOtherSections(LeaderboardTab tab);

    /// <summary>Returns the player's row on a tab without standings.</summary>
    protected virtual TableRect.IndexPath FindOwnRow(LeaderboardTab tab) => TableRect.IndexPath.None;

    /// <summary>Loads what a tab without standings needs.</summary>
    protected virtual IEnumerator Load(LeaderboardTab tab) { yield break; }

    /// <summary>Returns what a press on a row does. Null for the own row.</summary>
    protected abstract Action? PressOf(TRow row);

    protected abstract void OpenRewards(string leaderboardId, string leagueId, string? ribbonId);

    protected virtual string TitleOf(LeaderboardTab tab) => tab switch
    {
        LeaderboardTab.OwnLeague =>
            ShowPlacementText || OwnSource?.League is not { } own ? $"{StandingsSceneModel.LEADERBOARD_MY_LEAGUE}" : own.Display.ToUpper() ?? "",
        LeaderboardTab.TopLeague => TopSource?.League?.Display.ToUpper() ?? "",
        _ => $"{StandingsSceneModel.LEADERBOARD_REWARDS}",
    };

    private void SetupTabs()
    {
        var modes = Model.Modes;
        Shelf.Active = modes.Count > 1;
        if (modes.Count < 2)
        {
            List.Rect.OffsetMax = List.Rect.OffsetMax with { Y = 0 };
            return;
        }
        SegmentedBar.ButtonCount = modes.Count;
        SegmentedBar.SetButtonText(modes.Select(TitleOf));
        SegmentedBar.SelectedIndex = Model.SelectedModeIndex;
        foreach (var (index, button) in SegmentedBar.Buttons.Index())
        {
            button.DarkenButton.Setup(_ => OnTabPressed(index));
            var league = modes[index] switch
            {
                LeaderboardTab.OwnLeague when !ShowPlacementText => OwnSource?.League,
                LeaderboardTab.TopLeague => TopSource?.League,
                _ => null,
            };
            if (league is not null) button.ItemPlaceholder.Make(TabBanner).Need<LeaderboardLeagueBanner>().Setup(league);
            else if (modes[index] == LeaderboardTab.LeagueRewards) button.ItemPlaceholder.Make(TabTrophy);
            else continue;
            button.Text.Rect.OffsetMin += new Vector2(TabBannerWidth, 0);
        }
    }

    private void OnTabPressed(int index)
    {
        if (index == Model.SelectedModeIndex) TableRect.ScrollTarget = 1;
        else StartRoutine(ChangeTab(index));
    }

    private IEnumerator ChangeTab(int index)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        SaveScrollPosition();
        SegmentedBar.SelectedIndex = index;
        List.FadeTo(0, FadeSeconds);
        yield return Wait.Seconds(FadeSeconds);
        Model.SelectedModeIndex = index;
        yield return ShowTab();
        List.FadeTo(1, FadeSeconds);
        yield return Wait.Seconds(FadeSeconds);
    }

    private IEnumerator ShowTab()
    {
        var (tab, source) = (Model.Mode, Source);
        yield return Load(tab);
        Placement.Active = tab == LeaderboardTab.OwnLeague && ShowPlacementText;
        if (Placement.Active) RefreshPlacementText();
        TableRect.StickyHeaders = source is not null;
        // Rows are as wide as the page, rewards are not.
        TableRect.LeftMargin = TableRect.RightMargin = tab == LeaderboardTab.LeagueRewards ? RewardsMargin : 0;
        List<ITableDataSourceSectionProvider> sections = [.. source is null ? FindOtherSections(tab) : source.League!.AllRibbons.Select(SectionOf)];
        _table.Reload(sections);
        // The own row is in view when the tab opens for the first time.
        var own = source is null ? FindOwnRow(tab) : new(sections.FindIndex(IsFocused), source.FocusedIndexInRibbon);
        if (own.Section >= 0 && !Model.HasVerticalPosition)
            Model.VerticalNormalizedPosition = TableRect.GetVerticalNormalizedPositionToIndexPath(own, TableRect.TableRectScrollPosition.Middle);
        ScrollToSavedPosition();
        _checkedPosition = -1;

        bool IsFocused(ITableDataSourceSectionProvider section) =>
            ((StandingsSection<TPage, TRow>)section).Ribbon.LeaderboardRibbonId == source!.FocusedRibbonId;

        ITableDataSourceSectionProvider SectionOf(ILeaderboardRibbon ribbon) =>
            new StandingsSection<TPage, TRow>(source!, ribbon, _rows, Banners.PoolFor(ribbon),
            (row, position, hasAppeared) => SetupRow(row, source!, position, hasAppeared), OpenRewards);

        void OpenRewards(ILeaderboardRibbon ribbon) => this.OpenRewards(ribbon.LeaderboardId, source!.League!.LeaderboardLeagueId, ribbon.LeaderboardRibbonId);
    }

    /// <param name="hasAppeared">Whether the row has come into view. Otherwise its page has arrived, and it grows.</param>
    private void SetupRow(SceneObject row, StandingsSource<TPage, TRow> source, int position, bool hasAppeared)
    {
        var info = source.PositionInfoForPosition(position, hasAppeared);
        foreach (var scale in row.GetAllBelow<StandingRowScale<TRow>>(inactiveToo: true)) scale.AlreadyOnScreen = !hasAppeared;
        var view = row.Need<StandingRowView<TRow>>();
        (view.Leaderboard, view.League, view.Position, view.TotalPositions) = (source.Leaderboard, source.League, position, source.DivisionTotal);
        view.Setup(info, AssetLoader, []);
        var (button, press) = (row.Need<DarkenButton>(), info is null ? null : PressOf(info));
        button.Reset();
        button.Enabled = press is not null;
        if (press is not null) button.Setup(_ => press());
    }

    /// <summary>Requests at most one page at a time, and fills the rows when it has arrived.</summary>
    private void Fetch(StandingsSource<TPage, TRow> source)
    {
        if (!_isFetching && _checkedPosition == TableRect.VerticalNormalizedPosition) return;
        if (source.IsFetching)
        {
            _isFetching = true;
            return;
        }
        if (_isFetching)
        {
            _isFetching = false;
            source.ParseResponses();
            foreach (var path in TableRect.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
                if (TableRect.ItemAt(path) is { } row) SetupRow(row, source, PositionAt(path, source), hasAppeared: false);
        }
        _checkedPosition = TableRect.VerticalNormalizedPosition;
        var middle = TableRect.IndexPathForPointInTable(TableRect.Rect.Size / 2, includeClosestIfNotFound: true);
        if (middle.Index < 0) return;
        source.FetchAround(PositionAt(middle, source));
        _isFetching = source.IsFetching;
    }

    /// <summary>Each ribbon is a section, also if nobody is in it.</summary>
    private static int PositionAt(TableRect.IndexPath path, StandingsSource<TPage, TRow> source) =>
        source.League!.AllRibbons.ElementAt(path.Section).PositionStart - 1 + path.Index;

    private void RefreshPlacementText()
    {
        var leaderboard = Model.Leaderboard;
        var phase = UnlockUtils.GetEventInfo(leaderboard.EventIds, leaderboard.EventPhases, unionPhases: false)?.Phase;
        var text = phase switch { null or EventPhase.Recap => leaderboard.RecapText, EventPhase.Preview => leaderboard.PreviewText, _ => leaderboard.JoinText };
        LeaguePlacementText.Text = WordedText.Fill($"{text}", "", $"{leaderboard.Display}");
        ProvisionalRewardsButton.Object.Active = ProvisionalLeague?.AllRibbons.Any(static ribbon => ribbon.HasRewards) == true;
        // The time in the past means that no change is expected.
        var next = UnlockUtils.FindForwardEvent(leaderboard.EventIds, leaderboard.EventPhases, unionPhases: false);
        _placementTextUntil = next == DateTime.MinValue ? DateTime.MaxValue : next;
    }

    private void OnProvisionalRewardsPressed() => OpenRewards(Model.Leaderboard.LeaderboardId, ProvisionalLeague!.LeaderboardLeagueId, null);
}
