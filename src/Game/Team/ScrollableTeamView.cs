using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The teams of a group, a page for each, with the relics and the power of the current one. After the last team comes
/// the next one that a rank unlocks.
/// </summary>
public sealed class ScrollableTeamView : Component
{
    private static readonly LocalizedString TEAM_UNLOCKS_AT_RANK = LocalizedString.Create("TEAM_UNLOCKS_AT_RANK", "UNLOCKS AT RANK {0}");
    private static readonly LocalizedString GROUP_BUTTON_NAME_FORMAT = LocalizedString.Create("GROUP_BUTTON_NAME_FORMAT", "Group {0}");

    private readonly List<TeamHeroCardView> _pages = [];
    private List<Team> _teams = [];
    private Player _player = null!;
    private List<Scroll> _scrolls = [];
    private Profile.Hero? _helper;
    private ISituationProvider? _battle;

    [Set] public required HorizontalPaginatedScrollRect ScrollRect { get; init; }
    [Set] public required PagingIndicator PagingIndicator { get; init; }

    /// <summary>The template of the pages.</summary>
    [Set] public required ObjectTemplate PageTemplate { get; init; }

    /// <summary>The relics of the current page. Pages can have their own rows instead.</summary>
    [Set] public TeamRelicCardView? RelicsView { get; init; }

    [Set] public TeamStats? TeamStats { get; init; }
    [Set] public DarkenButton? TeamGroupButton { get; init; }
    [Set] public required DarkenButton TeamListButton { get; init; }

    public int TeamGroupIndex { get; private set; }
    public bool IsLastTeamLocked { get; private set; }
    public int SelectedPage => Math.Max(0, PagingIndicator.SelectedPage);

    /// <summary>Raised for each page that the player turns to, and for the first one.</summary>
    public event Action<int>? PageShown;

    /// <summary>Gets the pressed hero, or null for an empty slot, and the slot's index.</summary>
    public event Action<string?, int>? HeroCardPressed, HeroCardLongPressed;

    /// <inheritdoc cref="TeamRelicCardView.RelicCardPressed"/>
    public event Action<string?, int>? RelicCardPressed, RelicCardLongPressed;

    /// <summary>The first page is shown in the next frame.</summary>
    /// <param name="battle">The battle that the team is for. Cards that can't be used in it are darker.</param>
    public void SetupWithTeams(IReadOnlyList<Team> teams, Player player, List<Scroll> scrolls, int groupIndex, int index, Profile.Hero? helper, bool addLastLockedIfPossible, ISituationProvider? battle = null)
    {
        (_player, _scrolls, _helper, _battle, TeamGroupIndex, _teams) = (player, scrolls, helper, battle, groupIndex, [.. teams]);
        var next = addLastLockedIfPossible ? player.NextRankForMaxTeamIncrease() : null;
        IsLastTeamLocked = next is not null;
        if (next is not null) _teams.Add(new(_teams.Count, TEAM_UNLOCKS_AT_RANK.Format(next.Display), [], []));
        PagingIndicator.LastIsLocked = IsLastTeamLocked;
        MakePages();
        if (TeamGroupButton.Live()?.Object.GetBelow<Label>() is { } label) label.Text = GROUP_BUTTON_NAME_FORMAT.Format(groupIndex + 1);
        StartRoutine(Turn(Math.Clamp(index, 0, _teams.Count - 1)));
    }

    public void SetupTeamListButton(Action<object?> callback) => Setup(TeamListButton, callback);
    public void SetupTeamGroupButton(Action<object?> callback) => Setup(TeamGroupButton!, callback);

    /// <summary>Returns the cards to their pools, before the screen closes.</summary>
    public void Recycle()
    {
        PagingIndicator.Observers -= OnPageChanged;
        foreach (var page in _pages) page.Recycle();
    }

    /// <summary>The row of heroes on the current page. Null if that team is locked.</summary>
    public TeamHeroCardView? CurrentHeroes => SelectedPage < _pages.Count && !IsLocked(SelectedPage) ? _pages[SelectedPage] : null;

    /// <summary>Refreshes the current team.</summary>
    public void ReloadPage()
    {
        _pages[SelectedPage].LoadWithTeam(_teams[SelectedPage], _player, battle: _battle);
        OnPageChanged(PagingIndicator, SelectedPage);
    }

    protected override void OnCreated()
    {
        if (RelicsView.IsAlive()) Listen(RelicsView);
    }

    private void Listen(TeamRelicCardView relics)
    {
        relics.RelicCardPressed += (relic, slot) => RelicCardPressed?.Invoke(relic, slot);
        relics.RelicCardLongPressed += (relic, slot) => RelicCardLongPressed?.Invoke(relic, slot);
    }

    private static void Setup(DarkenButton button, Action<object?> callback)
    {
        button.Setup(callback);
        button.Disabled = (ProfileManager.Player!.Stats?.Level ?? 0) + 1 < ConfigManager.Data.Settings.TeamGroupButtonUnlockRank;
    }

    private void MakePages()
    {
        foreach (var page in _pages)
        {
            page.Recycle();
            page.Object.Destroy();
            page.Object.SetParent(null);
        }
        _pages.Clear();
        var (content, size) = (ScrollRect.ScrollContents, ScrollRect.Rect.Size);
        for (var i = 0; i < _teams.Count; i++)
        {
            var page = PageTemplate.Make(content.Object).Need<TeamHeroCardView>();
            page.Rect.SetInsetAndSize(i * size.X, 0, size.X, size.Y);
            page.CardPressed += (hero, slot) => HeroCardPressed?.Invoke(hero, slot);
            page.CardLongPressed += (hero, slot) => HeroCardLongPressed?.Invoke(hero, slot);
            page.LoadWithTeam(_teams[i], _player, IsLocked(i) ? _teams[i].Display : null, _battle);
            if (page.Relics.IsAlive()) Listen(page.Relics);
            _pages.Add(page);
        }
        content.SetSize(Axis.Horizontal, _teams.Count * size.X);
    }

    private IEnumerator Turn(int index)
    {
        yield return null;
        PagingIndicator.Observers -= OnPageChanged;
        PagingIndicator.PageCount = _teams.Count;
        PagingIndicator.Object.Active = _teams.Count > 1;
        ScrollRect.GoToPage(index, snap: true);
        PagingIndicator.SelectedPage = index;
        PagingIndicator.Observers += OnPageChanged;
        OnPageChanged(PagingIndicator, index);
    }

    private bool IsLocked(int page) => IsLastTeamLocked && page == _teams.Count - 1;

    private void OnPageChanged(PagingIndicator indicator, int page)
    {
        if (page < 0 || page >= _teams.Count) return;
        TeamStats.Live()?.LoadWithTeam(_teams[page], _player, _scrolls, _helper, hidePower: IsLocked(page));
        if (RelicsView.Live() is { } relics)
        {
            if (IsLocked(page) && _player.NextRankForMaxTeamIncrease() is { } next) relics.DisableButtons(next.Level);
            else relics.LoadWithTeam(_teams[page], _player, _battle);
        }
        PageShown?.Invoke(page);
    }
}
