using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The teams of a group, a page for each, with the relics and the power of the current one. After the last team comes
/// the next one that a rank unlocks.
/// </summary>
public sealed class ScrollableTeamView : Component, ISimpleScrollDataSource, IStaticLocalizer
{
    /// <summary>The number of pages that are kept on each side of the current one.</summary>
    private const int NeighbourPages = 1;

    private static readonly LocalizedString TEAM_UNLOCKS_AT_RANK = LocalizedString.Create("TEAM_UNLOCKS_AT_RANK", "UNLOCKS AT RANK {0}");
    private static readonly LocalizedString GROUP_BUTTON_NAME_FORMAT = LocalizedString.Create("GROUP_BUTTON_NAME_FORMAT", "Group {0}");

    private ObjectPool _pages = null!;
    private List<Team> _teams = [];
    private Player _player = null!;
    private List<Scroll> _scrolls = [];
    private Profile.Hero? _helper;
    private bool _hasAppeared, _showsRelics;
    private int _firstPage;

    [Set] public required CardPaginatedScrollRect ScrollRect { get; init; }
    [Set] public required PagingIndicator PagingIndicator { get; init; }

    /// <summary>The template of the pages.</summary>
    [Set] public required ObjectTemplate PageTemplate { get; init; }

    /// <summary>The relics of the current page. Pages can have their own rows instead.</summary>
    [Set] public TeamRelicCardView? RelicsView { get; init; }

    [Set] public TeamStats? TeamStats { get; init; }
    [Set] public DarkenButton? TeamGroupButton { get; init; }
    [Set] public DarkenButton? TeamListButton { get; init; }

    public int TeamGroupIndex { get; private set; }
    public bool IsLastTeamLocked { get; private set; }

    /// <summary>The battle that the teams are for. Cards that can't be used in it are darker.</summary>
    public ISituationProvider? SituationProvider { get; private set; }

    /// <summary>The guild war that the teams are for. Its badges are shown on the heroes.</summary>
    public IPvpActivity? Activity { get; private set; }

    /// <summary>The first page counts even if the view is hidden before it can appear.</summary>
    public int SelectedPage => PagingIndicator.SelectedPage < 0 ? _firstPage : PagingIndicator.SelectedPage;

    /// <summary>The row of heroes on the current page. Null if that team is locked.</summary>
    public TeamHeroCardView? CurrentHeroes => IsLocked(SelectedPage) ? null : PageAt(SelectedPage);

    /// <summary>Whether the pages show the relics of the teams in place of their heroes.</summary>
    public bool ShowsRelics
    {
        get => _showsRelics;
        set
        {
            _showsRelics = value;
            foreach (var page in _pages.AliveObjects) page.Need<TeamHeroCardView>().ShowRelics(value);
        }
    }

    /// <summary>Raised for each page that the player turns to, and for the first one.</summary>
    public event Action<int>? PageShown;

    /// <summary>Gets the pressed hero, or null for an empty slot, and the slot's index.</summary>
    public event Action<string?, int>? HeroCardPressed, HeroCardLongPressed;

    /// <inheritdoc cref="TeamRelicCardView.RelicCardPressed"/>
    public event Action<string?, int>? RelicCardPressed, RelicCardLongPressed;

    /// <summary>The first page is shown in the next frame.</summary>
    /// <param name="index">The first page.</param>
    public void SetupWithTeams(
        IReadOnlyList<Team> teams, Player player, List<Scroll> scrolls, int groupIndex, int index, Profile.Hero? helper, bool addLastLockedIfPossible,
        ISituationProvider? situation = null, IPvpActivity? activity = null)
    {
        PagingIndicator.Observers -= OnPageChanged;
        _player = player;
        _scrolls = scrolls;
        _helper = helper;
        SituationProvider = situation;
        Activity = activity;
        TeamGroupIndex = groupIndex;
        _teams = [.. teams];
        var next = addLastLockedIfPossible ? player.NextRankForMaxTeamIncrease() : null;
        IsLastTeamLocked = next is not null;
        if (next is not null) _teams.Add(new(_teams.Count, TEAM_UNLOCKS_AT_RANK.Format(next.Display), [], []));
        PagingIndicator.LastIsLocked = IsLastTeamLocked;
        if (TeamGroupButton.Live()?.Object.GetBelow<Label>() is { } label) label.Text = GROUP_BUTTON_NAME_FORMAT.Format(groupIndex + 1);

        _firstPage = index = Math.Clamp(index, 0, _teams.Count - 1);
        ScrollRect.Setup(this, NeighbourPages);
        ScrollRect.SetupAtIndex(index);
        if (!_hasAppeared) PageAt(index)?.StepUp();
        _hasAppeared = true;
        // The view may have been hidden while the player chose another team, for example since a battle has ended.
        if (IsRunning) StartRoutine(ShowFirstPage(index));
    }

    public void SetupTeamListButton(Action<object?> callback) => Setup(TeamListButton, callback);
    public void SetupTeamGroupButton(Action<object?> callback) => Setup(TeamGroupButton, callback);

    /// <summary>Makes the shown team the default one. The page of a locked team counts as that of the last one before it.</summary>
    public void MakeDefault()
    {
        var teams = TeamUtil.Instance.GetTeamGroup(TeamGroupIndex).Teams;
        (UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex) = (TeamGroupIndex, Math.Min(SelectedPage, teams.Count - 1));
    }

    /// <summary>Opens the list of the group's teams. It selects a team by making it the default one.</summary>
    public void OpenTeamList(SceneModel from)
    {
        MakeDefault();
        TeamSelectionModalModel.Open(PagingIndicator, from);
    }

    /// <summary>Opens the list of groups. It selects a group by making it the default one.</summary>
    public void OpenTeamGroups(SceneModel from)
    {
        MakeDefault();
        TeamGroupModalModel.Open(TeamGroupIndex, from);
    }

    /// <summary>Returns the cards to their pools, before the screen closes.</summary>
    public void Recycle()
    {
        PagingIndicator.Observers -= OnPageChanged;
        ScrollRect.Recycle();
    }

    /// <summary>Marks a slot of the current page.</summary>
    /// <inheritdoc cref="TeamHeroCardView.Select"/>
    public void Select(int position, Action remove)
    {
        foreach (var page in _pages.AliveObjects) page.Need<TeamHeroCardView>().Select(page == CurrentHeroes.Live()?.Object ? position : -1, remove);
    }

    /// <summary>Refreshes the current team.</summary>
    public void ReloadPage()
    {
        if (PageAt(SelectedPage) is { } page) Load(page, SelectedPage);
        OnPageChanged(PagingIndicator, SelectedPage);
    }

    protected override void OnCreated()
    {
        var original = PageTemplate.Make(Object);
        original.Active = false;
        _pages = new(original, initialSize: 0, Object);
        if (!RelicsView.IsAlive()) return;
        RelicsView.RelicCardPressed += OnRelicCardPressed;
        RelicsView.RelicCardLongPressed += OnRelicCardLongPressed;
    }

    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => _teams.Count;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => ScrollRect.Rect.Size;

    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index)
    {
        var page = _pages.SpawnObject().Need<TeamHeroCardView>();
        page.HeroCardPressed += (hero, slot) => PressHero(HeroCardPressed, hero, slot);
        page.HeroCardLongPressed += (hero, slot) => PressHero(HeroCardLongPressed, hero, slot);
        if (page.Relics.IsAlive())
        {
            page.Relics.RelicCardPressed += (relic, slot) => Press(RelicCardPressed, relic, slot);
            page.Relics.RelicCardLongPressed += (relic, slot) => Press(RelicCardLongPressed, relic, slot);
        }
        page.ShowRelics(ShowsRelics);
        Load(page, index);
        return page.Object;

        // Screens can't change the helper, who belongs to somebody else, or a hero that a new release lacks.
        void PressHero(Action<string?, int>? pressed, string? id, int slot)
        {
            if (slot < Team.HeroCount && (id is null || _player.Heroes?.ContainsKey(id) == true)) Press(pressed, id, slot);
        }

        // Screens act on the current team, so the page of another one that is still sliding away takes no presses.
        void Press(Action<string?, int>? pressed, string? id, int slot)
        {
            if (index == SelectedPage) pressed?.Invoke(id, slot);
        }
    }

    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj)
    {
        obj.Need<TeamHeroCardView>().Recycle();
        _pages.PoolObject(obj);
    }

    private static void Setup(DarkenButton? button, Action<object?> callback)
    {
        if (!button.IsAlive()) return;
        button.Setup(callback);
        button.Object.Active = (ProfileManager.Player.Stats?.Level ?? 0) + 1 >= ConfigManager.Data.Settings.TeamGroupButtonUnlockRank;
    }

    private TeamHeroCardView? PageAt(int index) => ScrollRect.CardAt(index)?.Get<TeamHeroCardView>();

    private void Load(TeamHeroCardView page, int index)
    {
        SetBadges(_teams[index]);
        page.LoadWithTeam(_teams[index], _player, IsLocked(index) ? _teams[index].Display : null, SituationProvider, _helper);
    }

    /// <summary>Sets the badges that the heroes' cards show, or clears those of an earlier activity.</summary>
    private void SetBadges(Team team)
    {
        var (owned, relics) = (_player.Heroes ?? [], team.GetEquippedRelics(_player.Relics ?? []));
        var heroes = team.GetEquippedHeroes(owned);
        var leader = team.GetLeaderHero(owned) is { } hero ? heroes.IndexOf(hero) : -1;
        var helper = _helper is null ? -1 : heroes.Count;
        if (_helper is not null) heroes.Add(_helper);
        foreach (var each in heroes) each.ConfigureForPvpActivity(Activity, relics, useAttackerIcons: true, heroes, leader, helper, _scrolls);
    }

    private IEnumerator ShowFirstPage(int index)
    {
        yield return null;
        PagingIndicator.PageCount = _teams.Count;
        PagingIndicator.Object.Active = _teams.Count > 1;
        PagingIndicator.SelectedPage = index;
        PagingIndicator.Observers -= OnPageChanged;
        PagingIndicator.Observers += OnPageChanged;
        OnPageChanged(PagingIndicator, index);
    }

    private bool IsLocked(int page) => IsLastTeamLocked && page == _teams.Count - 1;

    private void OnPageChanged(PagingIndicator indicator, int page)
    {
        if (page < 0 || page >= _teams.Count) return;
        TeamStats.Live()?.LoadWithTeam(_teams[page], _player, _scrolls, _helper, hidePower: IsLocked(page));
        RelicsView.Live()?.LoadWithTeam(_teams[page], _player, SituationProvider, IsLocked(page));
        PageShown?.Invoke(page);
    }

    private void OnRelicCardPressed(string? relicId, int slot) => RelicCardPressed?.Invoke(relicId, slot);
    private void OnRelicCardLongPressed(string? relicId, int slot) => RelicCardLongPressed?.Invoke(relicId, slot);
}
