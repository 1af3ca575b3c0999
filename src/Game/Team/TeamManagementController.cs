using System.Collections;
using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The player's teams, a page for each, and all heroes below.</summary>
public sealed class TeamManagementController : SceneController<TeamManagementSceneModel>
{
    /// <summary>By how many units the tutorial's pointer overlaps a card.</summary>
    private const float PointerDepth = 30;

    private int _analyticsTeamPageIndex = -1;
    private CardTableSection _heroes = null!;

    [Set] public required CardTable Cards { get; init; }

    [Set] public required SceneObject TeamSectionHeader { get; init; }
    [Set] public required DarkenButton TeamSectionNameRoot { get; init; }
    [Set] public required Label TeamNameText { get; init; }
    [Set] public required DarkenButton PencilButton { get; init; }
    [Set] public required DarkenButton InfoButton { get; init; }
    [Set] public required ScrollableTeamView TeamView { get; init; }

    [Set] public required CardTableHead CardsSectionHeader { get; init; }
    [Set] public required DarkenButton IncreaseHeroCapacityButton { get; init; }

    private static Player Player => ProfileManager.Player;
    private static TeamUtil Teams => TeamUtil.Instance;
    private static UIPreferences Preferences => UIPreferences.Instance;

    private int GroupIndex => TeamView.TeamGroupIndex;
    private int SelectedPage => TeamView.SelectedPage;

    /// <summary>The page after the last team may be a locked one.</summary>
    private bool ShowsTeam => SelectedPage < Teams.GetTeamGroup(GroupIndex).Teams.Count;

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        yield return ChromeManager.Instance.SetToTeamSegmentedBar(Model.NavigationBarContext, TeamSegmentedBar.Team);
        SetupTeams();
        // The cards of the teams and those of the list take too long for one frame.
        yield return null;
        SetupHeroes();
        Cards.Sections.AddRange([new() { Header = TeamSectionHeader, Content = TeamView.Object }, _heroes]);
        Cards.Reload();
        StartRoutine(SetupTutorial());
        yield return null;
    }

    public override IEnumerator SetupTutorial()
    {
        var toLeader = TutorialManager.Instance.IsTutorialState("gacha_2_leader", "fusion_1_upgrade");
        var toBest = TutorialManager.Instance.IsTutorialState("herodetails_2_highlight");
        if (!toLeader && !toBest) ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        yield return base.SetupTutorial();
        // The pages of the teams are in place now.
        if ((toLeader || toBest) && TeamView.CurrentHeroes.Live() is { } heroes) PointAt(toLeader ? heroes.LeaderCardRoot : heroes.BestCardRoot);
    }

    /// <summary>Lower than usual, since the row is cut off above the cards.</summary>
    private static void PointAt(TeamSlot slot) => slot.Object.Make("lessons/pointer").Rect.AnchoredPosition -= new Vector2(0, PointerDepth);

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance(firstSection: 1);
        yield break;
    }

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    /// <summary>Sends pending edits first, since the next screen uses the server's teams.</summary>
    public override IEnumerator ControllerWillDisappear()
    {
        TeamView.MakeDefault();
        yield return Teams.SyncServerIfNeeded();
    }

    public override void ControllerDidDisappear()
    {
        Cards.Recycle();
        TeamView.Recycle();
    }

    public override IEnumerator ModalWillDisappear(IModalController modal)
    {
        switch (modal.SceneModel?.Scene)
        {
            // These choose a group and a team by making them the default ones.
            case Scene.TeamGroupModal or Scene.TeamSelectionModal:
                ShowTeams();
                break;
            case Scene.GenericPrefabModal:
                TeamView.MakeDefault();
                ShowTeams();
                break;
            case Scene.HeroMaxModal:
                ShowCapacity();
                break;
        }
        yield break;
    }

    // --- The teams

    private void SetupTeams()
    {
        TeamSectionNameRoot.Setup(_ => StartRoutine(TeamNames.Edit(GroupIndex, SelectedPage, ShowName)));
        PencilButton.Setup(_ => Exchange(new()));
        InfoButton.Setup(_ => SceneManager.Instance.PushScene(new BattleTeamIntelSceneModel(Player, Teams.GetTeam(GroupIndex, SelectedPage))));
        TeamView.SetupTeamGroupButton(_ => TeamView.OpenTeamGroups(Model));
        TeamView.SetupTeamListButton(_ => TeamView.OpenTeamList(Model));
        TeamView.PageShown += OnPageShown;
        TeamView.HeroCardPressed += OnTeamHeroCardPressed;
        TeamView.HeroCardLongPressed += (hero, position) => Exchange(new(TeamCardSwapModel.SwapMode.Hero, position, hero));
        TeamView.RelicCardPressed += OnTeamRelicCardPressed;
        TeamView.RelicCardLongPressed += (relic, position) => Exchange(new(TeamCardSwapModel.SwapMode.Relic, position, relic));
        ShowTeams();
    }

    private void ShowTeams() => TeamView.SetupWithTeams(
        Teams.GetTeamGroup(Preferences.DefaultTeamGroupIndex).Teams, Player, [], Preferences.DefaultTeamGroupIndex, Preferences.DefaultTeamIndex, helper: null,
        addLastLockedIfPossible: true);

    private void OnPageShown(int page)
    {
        ShowName();
        TeamSectionNameRoot.Disabled = PencilButton.Disabled = InfoButton.Disabled = !ShowsTeam;
        if (_analyticsTeamPageIndex >= 0 && _analyticsTeamPageIndex != page)
            Analytics.Instance.NavigationButtonPress($"{Scene.TeamManagement}", "TeamViewSwipe", $"{_analyticsTeamPageIndex}", $"{page}");
        _analyticsTeamPageIndex = page;
    }

    private void ShowName() => TeamNameText.Text = ShowsTeam ? TeamNames.HeadingOf(Teams.GetTeam(GroupIndex, SelectedPage), SelectedPage) : "";

    private void OnTeamHeroCardPressed(string? heroId, int position)
    {
        if (!ShowsTeam) return;
        if (heroId is not null)
        {
            Analytics.Instance.NavigationButtonPress($"{Scene.TeamManagement}", $"TeamViewTap|{position}", $"{Scene.HeroDetails}",
                Player.Heroes![heroId].ConfigHeroId);
            SceneManager.Instance.PushScene(HeroDetailsSceneModel.ForTeam(GroupIndex, SelectedPage, heroId));
        }
        else Choose(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(GroupIndex, SelectedPage, position), position);
    }

    private void OnTeamRelicCardPressed(string? relicId, int position)
    {
        if (!ShowsTeam) return;
        if (relicId is not null) SceneManager.Instance.PushScene(RelicDetailsSceneModel.ForTeam(GroupIndex, SelectedPage, position));
        else Choose(TeamAddHeroSelectionSceneModel.ModelForTeamRelicEquip(GroupIndex, SelectedPage, position), position);
    }

    private static void Choose(TeamAddHeroSelectionSceneModel model, int position)
    {
        Analytics.Instance.NavigationButtonPress($"{Scene.TeamManagement}", $"TeamViewTap|{position}", $"{Scene.TeamAddHeroSelection}", "");
        SceneManager.Instance.PushScene(model);
    }

    private void Exchange(TeamCardSwapModel model)
    {
        if (!ShowsTeam) return;
        TeamView.MakeDefault();
        SceneManager.Instance.PushScene(model);
    }

    // --- The heroes

    private void SetupHeroes()
    {
        _heroes = new()
        {
            Header = CardsSectionHeader.Object, Spec = CardFilterManager.Instance.GetHeroFilterSpec(),
            SetupCard = (card, hero) => card.Button.Setup(_ => HeroTapped(hero)),
        };
        _heroes.Filter();
        Cards.SetupHead(CardsSectionHeader, _heroes, CardTableHead.YourHeroes, CardFilterModalModel.SORT_HEROES,
            CardFilterManager.Instance.SetHeroFilterSpec);
        IncreaseHeroCapacityButton.Setup(static _ => HeroMaxModel.Open(HeroMaxModel.Reason.IncreaseCapacity, Scene.TeamManagement));
        ShowCapacity();
    }

    private void HeroTapped(object tapped) => CardPages.OpenHeroes(_heroes.Cards, tapped, (heroes, index) => new()
    {
        Heroes = heroes, HeroIndex = index, TeamGroupIndex = GroupIndex, TeamIndex = SelectedPage,
        ButtonLayout = HeroDetailsSceneModel.DefaultButtonLayout | HeroDetailsButtonLayout.Sell, DisallowEquippedSell = true, ClearNewHeroes = true,
    });

    private void ShowCapacity()
    {
        CardsSectionHeader.Show(CardTableHead.YourHeroes(), _heroes.Spec!);
        IncreaseHeroCapacityButton.Object.Active = Player.HeroMaxUpgrade?.Amount >= 1;
    }
}
