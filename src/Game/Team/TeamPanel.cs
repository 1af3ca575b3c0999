using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The team for a battle, with its relics and scrolls. The player can choose and change all of them here.</summary>
public sealed class TeamPanel : Component
{
    private int _analyticsPage = -1, _firstTeam;
    private ISituationProvider _battle = null!;
    private ScrollEquipUtil _scrollUtil = null!;
    private Profile.Hero? _helper;
    private IPvpActivity? _pvpActivity;

    [Set] public required ScrollableTeamView TeamView { get; init; }
    [Set] public required Label TeamNameText { get; init; }
    [Set] public required DarkenButton TeamSectionHeader { get; init; }
    [Set] public required DarkenButton PencilButton { get; init; }
    [Set] public required DarkenButton InfoButton { get; init; }

    /// <summary>Shows the power of a team that has no <see cref="TeamStats"/>.</summary>
    [Set] public Label? TeamPowerText { get; init; }

    [Set] public TeamScrollCardView? ScrollView { get; init; }

    /// <summary>Takes the place of the scrolls until the player has a slot for one.</summary>
    [Set] public required NextSlotSign NextSlot { get; init; }

    /// <summary>Whether the player can't turn to other teams.</summary>
    [Set] public bool ShowsOneTeam { get; init; }

    /// <summary>Whether the battle uses no scrolls, so that none can be selected.</summary>
    public bool HidesScrolls { get; set; }

    /// <summary>Creates the screen that describes a team. By default, it is that for battles of all kinds.</summary>
    public Func<Team, SceneModel>? IntelFor { get; set; }

    public int GroupIndex => TeamView.TeamGroupIndex;
    public int SelectedPage => _firstTeam + TeamView.SelectedPage;

    /// <summary>The selected team. Null on the page of the next team, which the player doesn't have yet.</summary>
    public Team? Team => Teams.GetTeamGroup(GroupIndex).Teams.ElementAtOrDefault(SelectedPage);

    /// <summary>Whether the team has any heroes, including the ally's.</summary>
    public bool HasHeroes => Team is { } team && (_helper is not null || team.GetEquippedHeroes(Player.Heroes ?? []).Count > 0);

    /// <summary>Raised when another team is shown, and when this one has changed.</summary>
    public event Action? TeamShown;

    private static Player Player => ProfileManager.Player;
    private static TeamUtil Teams => TeamUtil.Instance;
    private static SceneModel Screen => SceneManager.Instance.SceneController!.SceneModel!;

    private List<Scroll> Scrolls => _scrollUtil.Scrolls;

    /// <param name="battle">Determines the first team, and which cards can be used.</param>
    /// <param name="helper">The ally's hero, or null.</param>
    /// <param name="pvpActivity">The guild war that the battle belongs to, or null.</param>
    public void Setup(ISituationProvider battle, ScrollEquipUtil scrollUtil, Profile.Hero? helper, IPvpActivity? pvpActivity = null)
    {
        _battle = battle;
        _scrollUtil = scrollUtil;
        _helper = helper;
        _pvpActivity = pvpActivity;
        TeamSectionHeader.Setup(_ => EditName());
        PencilButton.Setup(_ => Exchange(TeamCardSwapModel.SwapMode.Hero, TeamCardSwapModel.None, null));
        InfoButton.Setup(_ => ShowIntel());
        if (!ShowsOneTeam)
        {
            TeamView.SetupTeamListButton(_ => TeamView.OpenTeamList(Screen));
            TeamView.SetupTeamGroupButton(_ => TeamView.OpenTeamGroups(Screen));
        }
        TeamView.PageShown += page => OnPageShown(_firstTeam + page);
        TeamView.HeroCardPressed += OnHeroPressed;
        TeamView.HeroCardLongPressed += OnHeroLongPressed;
        TeamView.RelicCardPressed += OnRelicPressed;
        TeamView.RelicCardLongPressed += OnRelicLongPressed;
        var hasScrolls = !HidesScrolls && ScrollView.IsAlive() && Player.Stats?.Level >= ConfigManager.Data.ScrollUnlockRanks?.FirstOrDefault();
        if (ScrollView.IsAlive())
        {
            ScrollView.ScrollCardPressed += OnScrollPressed;
            ScrollView.Object.Active = hasScrolls;
        }
        if (hasScrolls || HidesScrolls) NextSlot.Object.Active = false;
        else NextSlot.Setup(Player);
        var (group, team) = ChooseTeam();
        _analyticsPage = team;
        ShowTeams(group, team);
    }

    /// <summary>Returns the cards to their pools, before the screen closes.</summary>
    public void Recycle() => TeamView.Recycle();

    /// <summary>Stores the selected team as the default one for such battles.</summary>
    public IEnumerator KeepChoice()
    {
        if (Team is not null) yield return Teams.SetTeamAndSyncForSituation(GroupIndex, SelectedPage, _battle, sync: true);
    }

    /// <summary>Shows the teams again if the modal may have changed them, or selected another one by making it the default.</summary>
    public void ModalWillDisappear(IModalController modal)
    {
        if (modal.SceneModel?.Scene is Scene.TeamGroupModal or Scene.TeamSelectionModal)
            ShowTeams(UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex);
        else if (modal.SceneModel?.Scene == Scene.GenericPrefabModal) ShowTeams(GroupIndex, SelectedPage);
    }

    /// <summary>Returns the team that was shown last before such a battle. A look at an empty one doesn't count, unless the player is filling it.</summary>
    private (int Group, int Team) ChooseTeam()
    {
        var isBack = Screen.Cookie(false, static () => true, nameof(TeamPanel));
        var (group, team) = Teams.GetTeamIndexForSituation(ShowsOneTeam ? null : _battle);
        if (!isBack && Teams.GetTeamGroup(group).Teams.TrueForAll(static team => team.EmptyHeroes)) (group, team) = (0, 0);
        var heroes = Teams.GetTeamGroup(group).Teams.ConvertAll(static team => team.GetEquippedHeroCount());
        // Players who can't turn to other teams get the fullest one.
        var isOther = ShowsOneTeam ? heroes[team] < heroes.Max() : heroes[team] == 0 && !isBack;
        return (group, isOther ? heroes.IndexOf(heroes.Max()) : team);
    }

    private void ShowTeams(int group, int team)
    {
        var teams = Teams.GetTeamGroup(group).Teams;
        _firstTeam = ShowsOneTeam ? team : 0;
        if (ShowsOneTeam) teams = [teams[team]];
        TeamView.SetupWithTeams(teams, Player, Scrolls, group, team - _firstTeam, _helper, addLastLockedIfPossible: !ShowsOneTeam, _battle, _pvpActivity);
    }

    private void OnPageShown(int page)
    {
        var team = Team;
        TeamNameText.Text = team is null ? "" : TeamNames.HeadingOf(team, page);
        if (TeamPowerText.IsAlive() && team is not null)
            TeamPowerText.Text = LocalizedCardStrings.POWER_FORMAT.Format(team.ComputeTeamPower(Player, Scrolls) + (_helper?.Power ?? 0));
        if (team is not null) ScrollView.Live()?.LoadWithScrolls(Scrolls, Player);
        else if (Player.NextRankForMaxTeamIncrease() is { } next) ScrollView.Live()?.DisableButtons(next.Level);
        PencilButton.Disabled = InfoButton.Disabled = TeamSectionHeader.Disabled = team is null;

        // The screen can close while the list of teams is open above it.
        if (_analyticsPage >= 0 && _analyticsPage != page && SceneManager.Instance.SceneController?.SceneModel is { } screen)
            Analytics.Instance.NavigationButtonPress($"{screen.Scene}", "TeamViewSwipe", $"{_analyticsPage}", $"{page}");
        _analyticsPage = page;
        TeamShown?.Invoke();
    }

    // --- Cards. They do nothing on the page of a locked team.

    private void OnHeroPressed(string? heroId, int position)
    {
        if (Team is null) return;
        if (heroId is not null)
            Open(HeroDetailsSceneModel.ForTeam(GroupIndex, SelectedPage, heroId, _helper, _battle, Scrolls, _pvpActivity), position,
                Player.Heroes![heroId].ConfigHeroId);
        else Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(GroupIndex, SelectedPage, position, _battle), position);
    }

    private void OnHeroLongPressed(string? heroId, int position)
    {
        if (Team is not null) Exchange(TeamCardSwapModel.SwapMode.Hero, position, heroId);
    }

    private void OnRelicPressed(string? relicId, int slot)
    {
        if (Team is null) return;
        if (relicId is not null)
            SceneManager.Instance.PushScene(RelicDetailsSceneModel.ForTeam(GroupIndex, SelectedPage, slot, _helper, _battle, Scrolls, _pvpActivity));
        else Open(TeamAddHeroSelectionSceneModel.ModelForTeamRelicEquip(GroupIndex, SelectedPage, slot, _battle), slot);
    }

    private void OnRelicLongPressed(string? relicId, int slot)
    {
        if (Team is not null) Exchange(TeamCardSwapModel.SwapMode.Relic, slot, relicId);
    }

    private void OnScrollPressed(string? scrollId, int slot)
    {
        if (Team is null) return;
        if (scrollId is null) Open(TeamAddHeroSelectionSceneModel.ModelForTeamScrollEquip(null, _scrollUtil), slot);
        else SceneManager.Instance.PushScene(new ScrollDetailsSceneModel
        {
            Scrolls = [.. Scrolls], ScrollIndex = slot, ScrollUtil = _scrollUtil, DisablePagingIndicator = false,
            Buttons = [ScrollDetailsSceneModel.ButtonType.Swap, ScrollDetailsSceneModel.ButtonType.Unequip, ScrollDetailsSceneModel.ButtonType.Sell],
        });
    }

    private void Exchange(TeamCardSwapModel.SwapMode mode, int position, string? id) => SceneManager.Instance.PushScene(
        new TeamCardSwapModel(mode, position, id) { Helper = _helper, Scrolls = Scrolls, SituationProvider = _battle, PvpActivity = _pvpActivity });

    private static void Open(SceneModel model, int position, string toInfo = "")
    {
        Analytics.Instance.NavigationButtonPress($"{Screen.Scene}", $"TeamViewTap|{position}", $"{model.Scene}", toInfo);
        SceneManager.Instance.PushScene(model);
    }

    // --- Buttons

    private void ShowIntel() => SceneManager.Instance.PushScene(
        IntelFor?.Invoke(Team!)
            ?? new BattleTeamIntelSceneModel(Player, Team!) { Helper = _helper, Scrolls = Scrolls, SituationProvider = _battle });

    private void EditName() => StartRoutine(TeamNames.Edit(GroupIndex, SelectedPage, () =>
    {
        OnPageShown(SelectedPage);
        StartRoutine(WaitForTeamSync());
    }));

    private static IEnumerator WaitForTeamSync()
    {
        if (Teams.SyncServerIfNeeded() is { } response) yield return response.Blocking();
    }
}
