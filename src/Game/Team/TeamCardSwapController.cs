using System.Collections;
using QV.Config;
using Vantorial.Engine;
using Mode = QV.TeamCardSwapModel.SwapMode;

namespace QV;

/// <summary>Shows a team, and below it all cards that could be in it.</summary>
public sealed class TeamCardSwapController : SceneController<TeamCardSwapModel>, IStaticLocalizer
{
    private const float FadeSeconds = 0.1f;

    private static readonly LocalizedString TEAM_CARD_SWAP_HERO_TITLE = LocalizedString.Create("TEAM_CARD_SWAP_HERO_TITLE", "EDIT HEROES");
    private static readonly LocalizedString TEAM_CARD_SWAP_HERO_SUBTITLE_BEGIN = LocalizedString.Create("TEAM_CARD_SWAP_HERO_SUBTITLE_BEGIN",
        "Tap on a Hero card to edit");
    private static readonly LocalizedString TEAM_CARD_SWAP_HERO_SUBTITLE_SWAP = LocalizedString.Create("TEAM_CARD_SWAP_HERO_SUBTITLE_SWAP",
        "Tap on a different card to swap or equip");
    private static readonly LocalizedString TEAM_CARD_SWAP_RELIC_TITLE = LocalizedString.Create("TEAM_CARD_SWAP_RELIC_TITLE", "EDIT RELICS");
    private static readonly LocalizedString TEAM_CARD_SWAP_RELIC_SUBTITLE_BEGIN = LocalizedString.Create("TEAM_CARD_SWAP_RELIC_SUBTITLE_BEGIN",
        "Tap on a Relic card to edit");
    private static readonly LocalizedString TEAM_CARD_SWAP_RELIC_SUBTITLE_SWAP = LocalizedString.Create("TEAM_CARD_SWAP_RELIC_SUBTITLE_SWAP",
        "Tap on a different card to swap or equip");
    private static readonly LocalizedString UNEQUIP_ALL_HEROES_TITLE = LocalizedString.Create("UNEQUIP_ALL_HEROES_TITLE", "UNEQUIP ALL HEROES");
    private static readonly LocalizedString UNEQUIP_ALL_HEROES_BODY = LocalizedString.Create("UNEQUIP_ALL_HEROES_BODY",
        "Are you sure you want to unequip all heroes on {0}?  This action cannot be undone.");
    private static readonly LocalizedString UNEQUIP_ALL_RELICS_TITLE = LocalizedString.Create("UNEQUIP_ALL_RELICS_TITLE", "UNEQUIP ALL RELICS");
    private static readonly LocalizedString UNEQUIP_ALL_RELICS_BODY = LocalizedString.Create("UNEQUIP_ALL_RELICS_BODY",
        "Are you sure you want to unequip all relics on {0}?  This action cannot be undone.");
    private static readonly LocalizedString TEAM_CARD_SWAP_NO_RELICS = LocalizedString.Create("TEAM_CARD_SWAP_NO_RELICS",
        "You have no relics yet. Battles and shops bring them.");

    private CardTableSection _section = null!;

    /// <summary>False while the player looks at a card's or the team's page, since the player returns to this screen.</summary>
    private bool _checkForTeamSync = true;

    /// <summary>Leads back to the team when the lesson about leaders is done.</summary>
    private SceneObject? _backHighlight;

    [Set] public required ScrollableTeamView TeamView { get; init; }
    [Set] public required DarkenButton NameButton { get; init; }
    [Set] public required Label TeamNameText { get; init; }
    [Set] public required DarkenButton InfoButton { get; init; }
    [Set] public required SegmentedBar ModeBar { get; init; }
    [Set] public required DarkenButton UnequipButton { get; init; }
    [Set] public required CardTable Cards { get; init; }
    [Set] public required Group CardsGroup { get; init; }
    [Set] public required CardTableHead Header { get; init; }

    private static Profile.Player Player => ProfileManager.Player;
    private static TeamUtil Teams => TeamUtil.Instance;
    private static UIPreferences Preferences => UIPreferences.Instance;
    private static CardFilterManager Filters => CardFilterManager.Instance;

    private bool ShowsTeam => TeamView.SelectedPage < Teams.GetTeamGroup(TeamView.TeamGroupIndex).Teams.Count;
    private Profile.Team Team => Teams.GetTeam(Model.TeamGroupIndex, Model.TeamIndex);

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        (Model.TeamGroupIndex, Model.TeamIndex) = (Preferences.DefaultTeamGroupIndex, Preferences.DefaultTeamIndex);
        Model.CleanseSelections();
        NameButton.Setup(_ => StartRoutine(TeamNames.Edit(Model.TeamGroupIndex, Model.TeamIndex, ShowName)));
        InfoButton.Setup(_ =>
            Visit(new BattleTeamIntelSceneModel(Player, Team) { Helper = Model.Helper, Scrolls = Model.Scrolls, SituationProvider = Model.SituationProvider }));
        UnequipButton.Setup(_ => StartRoutine(UnequipAll()));
        ModeBar.ButtonCount = 2;
        ModeBar.SetButtonText([$"{LocalizedCardStrings.HEROES}", $"{LocalizedCardStrings.RELICS}"]);
        foreach (var (place, button) in ModeBar.Buttons.Index()) button.DarkenButton.Setup(_ => OnChangeModeButtonPressed((Mode)place));
        TeamView.SetupTeamListButton(_ => TeamView.OpenTeamList(Model));
        TeamView.PageShown += OnPageShown;
        TeamView.HeroCardPressed += (_, position) => OnTeamCardPressed(position);
        TeamView.RelicCardPressed += (_, position) => OnTeamCardPressed(position);
        TeamView.HeroCardLongPressed += (hero, _) => { if (hero is not null) Inspect(Player.Heroes![hero], TeamHeroCardView.InOrder(Team, Player.Heroes)); };
        TeamView.RelicCardLongPressed += (relic, _) =>
        {
            if (relic is not null)
                Inspect(Player.Relics![relic], Team.GetEquippedRelics(Player.Relics).Where(static relic => relic.EquipType != EquipType.Gambit));
        };
        RefreshNavigationBar();
        // The screen, the cards of the teams and those of the list take too long for one frame.
        yield return null;
        ShowTeams();
        yield return null;
        ShowMode();
        StartRoutine(SetupTutorial());
        yield return null;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance();
        yield break;
    }

    /// <summary>The team that was shown last is the one for the battle that the player comes from.</summary>
    public override IEnumerator ControllerWillDisappear()
    {
        _backHighlight.Live()?.Destroy();
        (Preferences.DefaultTeamGroupIndex, Preferences.DefaultTeamIndex) = (Model.TeamGroupIndex, Model.TeamIndex);
        if (!_checkForTeamSync) yield break;
        if (Model.SituationProvider is { } battle) Teams.SetTeamGroupForSituation(Model.TeamGroupIndex, Model.TeamIndex, battle, sync: true);
        if (Teams.SyncServerIfNeeded() is { } response) yield return response.Blocking();
        Model.ClearSelections();
    }

    public override void ControllerDidDisappear()
    {
        Cards.Recycle();
        TeamView.Recycle();
    }

    public override IEnumerator ModalWillDisappear(IModalController modal)
    {
        if (modal.SceneModel?.Scene is Scene.TeamSelectionModal or Scene.TeamGroupModal)
        {
            (Model.TeamGroupIndex, Model.TeamIndex) = (Preferences.DefaultTeamGroupIndex, Preferences.DefaultTeamIndex);
            Model.ClearSelections();
            ShowTeams();
        }
        else if (modal.SceneModel?.Scene == Scene.GenericPrefabModal) ShowTeams();
        yield break;
    }

    // --- The team

    private void ShowTeams() => TeamView.SetupWithTeams(
        Teams.GetTeamGroup(Model.TeamGroupIndex).Teams, Player, Model.Scrolls, Model.TeamGroupIndex, Model.TeamIndex, Model.Helper,
        addLastLockedIfPossible: true, Model.SituationProvider, Model.PvpActivity);

    /// <summary>Teams that are still locked can't be edited.</summary>
    private void OnPageShown(int page)
    {
        if (ShowsTeam && page != Model.TeamIndex)
        {
            Model.TeamIndex = page;
            Model.ClearSelections();
        }
        NameButton.Disabled = InfoButton.Disabled = !ShowsTeam;
        foreach (var button in ModeBar.Buttons) button.DarkenButton.Disabled = !ShowsTeam;
        ShowName();
        ShowSelection();
    }

    private void ShowName() => TeamNameText.Text = ShowsTeam ? TeamNames.HeadingOf(Team, Model.TeamIndex) : "";

    private void OnTeamCardPressed(int position)
    {
        if (ShowsTeam) Change(() => Model.OnTeamCardPressed(position));
    }

    /// <param name="change">Returns whether the team has changed. Otherwise only the selection has.</param>
    private void Change(Func<bool> change)
    {
        var leader = Team.HeroIds.FirstOrDefault();
        var exchange = new CardExchange(Model, TeamView.CurrentHeroes.Live()?.ShownSlots ?? [], Cards, TeamView.Object);
        if (!change())
        {
            ShowSelection();
            return;
        }
        TeamView.ReloadPage();
        exchange.Play();
        if (LeaderLesson.IsActive && !_backHighlight.IsAlive() && Team.HeroIds.FirstOrDefault() != leader && LeaderLesson.IsFulfilledBy(Team))
            _backHighlight = LeaderLesson.PointBack(NavigationBar);
    }

    private void ShowSelection()
    {
        var isHeroes = Model.Mode == Mode.Hero;
        TeamView.ShowsRelics = !isHeroes;
        TeamView.Select(Model.SelectedIndex, RemoveSelected);
        UnequipButton.Disabled = !ShowsTeam || (isHeroes ? Team.EmptyHeroes : Team.EmptyRelics);
        RefreshNavigationBar();
        Cards.RefreshCards();
    }

    private void RefreshNavigationBar()
    {
        var (title, begin, swap) = Model.Mode == Mode.Hero
            ? (TEAM_CARD_SWAP_HERO_TITLE, TEAM_CARD_SWAP_HERO_SUBTITLE_BEGIN, TEAM_CARD_SWAP_HERO_SUBTITLE_SWAP)
            : (TEAM_CARD_SWAP_RELIC_TITLE, TEAM_CARD_SWAP_RELIC_SUBTITLE_BEGIN, TEAM_CARD_SWAP_RELIC_SUBTITLE_SWAP);
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), $"{title}", $"{(Model.HasSelection ? swap : begin)}");
    }

    private void RemoveSelected() => Change(() =>
    {
        Model.RemoveSelected();
        return true;
    });

    private IEnumerator UnequipAll()
    {
        var (isHeroes, group, index) = (Model.Mode == Mode.Hero, Model.TeamGroupIndex, Model.TeamIndex);
        var question = AlertViewModalModel.Ask($"{(isHeroes ? UNEQUIP_ALL_HEROES_TITLE : UNEQUIP_ALL_RELICS_TITLE)}",
            (isHeroes ? UNEQUIP_ALL_HEROES_BODY : UNEQUIP_ALL_RELICS_BODY).Format(RichText.Escape(TeamNames.NameOf(Team, index))),
            $"{LocalizedButtonStrings.CANCEL_UPPERCASE}", $"{LocalizedButtonStrings.OK_UPPERCASE}");
        yield return question;
        if (question.Value) Change(() =>
        {
            if (isHeroes) Teams.UnequipHeroes(group, index);
            else Teams.UnequipRelics(group, index);
            Model.ClearSelections();
            return true;
        });
    }

    // --- The collection

    private void OnChangeModeButtonPressed(Mode mode)
    {
        if (mode != Model.Mode) StartRoutine(ChangeMode(mode));
    }

    private IEnumerator ChangeMode(Mode mode)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        SaveScrollPosition();
        yield return CardsGroup.FadeTo(0, FadeSeconds);
        Cards.Recycle();
        Model.Mode = mode;
        ShowMode();
        ScrollToSavedPosition();
        ShowSelection();
        yield return CardsGroup.FadeTo(1, FadeSeconds);
    }

    private void ShowMode()
    {
        var isHeroes = Model.Mode == Mode.Hero;
        ModeBar.SelectedIndex = (int)Model.Mode;
        _section = new()
        {
            Header = Header.Object,
            Spec = isHeroes ? Filters.GetHeroFilterSpec() : Filters.GetRelicFilterSpec(),
            NothingOwned = $"{TEAM_CARD_SWAP_NO_RELICS}",
            SetupCard = SetupCard
        };
        _section.Filter();
        Cards.SetupHead(Header, _section, HeaderTitle, isHeroes ? CardFilterModalModel.SORT_HEROES : CardFilterModalModel.SORT_RELICS,
            isHeroes ? Filters.SetHeroFilterSpec : Filters.SetRelicFilterSpec);
        Cards.Sections.Clear();
        Cards.Sections.Add(_section);
        Cards.Reload();
    }

    private string HeaderTitle() => Model.Mode == Mode.Hero ? CardTableHead.YourHeroes() : $"{LocalizedCardStrings.RELIC_SECTION_HEADER_TITLE}";

    private void SetupCard(ItemCard card, object item)
    {
        var id = OwnedItems.IdOf(item);
        var (isSelected, isInTeam) = (id == Model.SelectedId, Model.PositionOf(id) != TeamCardSwapModel.None);
        var obstacle = FindObstacle(item);
        var canPress = obstacle is null || isInTeam;
        var note = obstacle ?? (isInTeam ? $"{LocalizedCardStrings.TEAM_ADD_HERO_IN_USE}"
            : Model.SituationProvider.HasUsed(item) ? $"{LocalizedCardStrings.TEAM_ADD_HERO_EXHAUSTED}"
            : null);
        card.Mark(isSelected ? "" : note, canSelect: canPress);
        card.ShowSwapMark(isSelected);
        // The first slot is the leader's.
        if (item is Profile.Hero candidate) LeaderLesson.Frame(card, candidate, Model.SelectedIndex == 0 && !isSelected);
        card.Button.Enabled = canPress;
        if (!canPress) return;
        card.Button.Setup(_ => { if (ShowsTeam) Change(() => Model.OnCardPressed(id)); });
        card.Button.LongPressEnabled = true;
        // Relics without an effect have no page here, since they could be selected on it.
        card.Button.SetupLongClick(_ => Inspect(item, _section.Cards.Where(card => FindObstacle(card) is null)));
    }

    private string? FindObstacle(object item) => (item as Profile.Relic)?.ConfigRelic.FindObstacle(Model.SituationProvider);

    // --- Card pages

    /// <summary>Selecting a card on its page is the same as pressing it here.</summary>
    private void Inspect(object item, IEnumerable<object> list)
    {
        if (!ShowsTeam || !list.Contains(item)) return;
        _checkForTeamSync = false;
        if (item is Profile.Relic shown)
        {
            SceneManager.Instance.PushScene(CardPages.Relics(list, shown, (relics, index) => new()
            {
                Relics = relics, RelicIndex = index, SituationProvider = Model.SituationProvider, DisablePagingIndicator = false,
                BottomButtons = [new(RelicDetailsSceneModel.ButtonType.SelectRelic, OverrideCallback: relic => { if (relic.RelicId != Model.SelectedId)
                    Model.OnCardPressed(relic.RelicId); })],
            }));
            return;
        }
        CardPages.OpenHeroes(list, item, (heroes, index) => new()
        {
            Heroes = heroes, HeroIndex = index, TeamGroupIndex = Model.TeamGroupIndex, TeamIndex = Model.TeamIndex,
            ButtonLayout = HeroDetailsButtonLayout.SelectHero,
            DisablePagingIndicator = false, SelectCallback = hero => { if (hero.HeroId != Model.SelectedId) Model.OnCardPressed(hero.HeroId); },
        });
    }

    private void Visit(SceneModel model)
    {
        _checkForTeamSync = false;
        SceneManager.Instance.PushScene(model);
    }
}
