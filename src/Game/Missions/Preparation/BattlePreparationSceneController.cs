using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the enemies of a mission, the ally and the team, and starts the battle.</summary>
public sealed class BattlePreparationSceneController : SceneController<BattlePreparationSceneModel>, IStaticLocalizer
{
    private const float EntranceWay = 190, EntranceSeconds = 0.3f, EntranceDelay = 0.1f;

    private const double BalanceCheckSeconds = 0.5;

    /// <summary>The distance of the team from the stage, and for beginners, whose stage is larger.</summary>
    private const float TeamTop = 16, FirstTeamTop = 26;

    /// <summary>The additional height of a beginner's stage, and the additional size of what is on it.</summary>
    private const float FirstStageSpace = 80, FirstStageZoom = 1.24f;

    private static readonly LocalizedString TEAM_NAVIGATION_TITLE = LocalizedString.Create("TEAM_NAVIGATION_TITLE", "FORM YOUR TEAM");
    private static readonly LocalizedString HELPER_GAMER_DISPLAY_FORMAT = LocalizedString.Create("HELPER_GAMER_DISPLAY_FORMAT", "Ally: {0}");
    private static readonly LocalizedString PREPARING_TEAM_SPINNER = LocalizedString.Create("PREPARING_TEAM_SPINNER", "Preparing Team...");

    private bool _navigatingToBattle, _canPay;

    /// <summary>The title of the navigation bar.</summary>
    [Set] public required ObjectTemplate NavigationItemTemplate { get; init; }

    [Set] public required StageWindow Stage { get; init; }

    [Set] public required SceneObject HelperSection { get; init; }
    [Set] public required AsyncSkeleton HelperFigure { get; init; }
    [Set] public required Label HelperGamerDisplay { get; init; }
    [Set] public required Label HelperLevel { get; init; }
    [Set] public required AsyncImage HelperAffinity { get; init; }

    /// <summary>One for each rarity.</summary>
    [Set] public required List<Image> HelperStars { get; init; }

    /// <summary>The parent of the mission's header, which shows its enemies.</summary>
    [Set] public required SceneObject DlcSection { get; init; }

    [Set] public required LayoutRect StageSection { get; init; }

    /// <summary>The space below the stage.</summary>
    [Set] public required LayoutRect TeamSection { get; init; }

    [Set] public required ObjectTemplate TeamTemplate { get; init; }

    /// <summary>The template for beginners, who have no slots for relics, scrolls and gambits yet.</summary>
    [Set] public required ObjectTemplate FirstTeamTemplate { get; init; }

    [Set] public required DarkenButton BattleButton { get; init; }
    [Set] public required AsyncImage BattleCurrency { get; init; }
    [Set] public required Label BattleCost { get; init; }

    /// <summary>The colour of a price that the player can't pay.</summary>
    [Set] public Color MissingColor { get; init; } = Color.Parse("#ffa890");

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;
    private static TeamUtil Teams => TeamUtil.Instance;

    private TeamPanel Team { get; set; } = null!;

    /// <summary>A new release may lack it before the screen closes.</summary>
    private Mission Mission => field ??= Data.Missions[Model.MissionId];

    private Profile.Hero? Helper => Model.SelectedHelper?.GetProfileHero(Data);
    private List<Scroll> Scrolls => Model.ScrollUtil!.Scrolls;

    public override SceneModel DebugSceneModel()
    {
        var heroes = Data.Heroes.Keys.Except(Data.Enemies.Keys).ToList();
        var leader = heroes[World.Random.Next(heroes.Count)];
        var now = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC());
        var mission = World.Service<BattleDebugOptions>().DebugMissionId is { Length: > 0 } id ? id : MissionFlow.First.MissionId;
        return new BattlePreparationSceneModel(mission, new("empty", "Juniper", now, 0, 0, 0, 0, leader, 0));
    }

    public override IEnumerator SetupAssetDependencies()
    {
        Model.ScrollUtil ??= new(Player, Mission);
        Model.ScrollUtil.CleanseScrolls();
        if (Header is { } header)
        {
            AssetLoader.AddSync<ObjectTemplate>(header);
            TemplateUtilities.PrefetchAssets(AssetLoader, Mission.SoloBattlePrepHeaderTemplatePrefetch);
        }
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupTitle();
        SetupBattleButton();
        SetupStage();
        // Creating the team takes too long for the same frame.
        yield return null;
        var isBeginner = NextSlotSign.HasNoSlots(Player);
        if (isBeginner) EnlargeStage();
        Team = (isBeginner ? FirstTeamTemplate : TeamTemplate).Make(TeamSection.Object).Need<TeamPanel>();
        Team.Rect.SetInset(Edge.Top, isBeginner ? FirstTeamTop : TeamTop, Team.Rect.Height);
        Team.TeamShown += UpdateBattleButton;
        Team.Setup(Mission, Model.ScrollUtil!, Helper);
        StartRoutine(SetupTutorial());
    }

    // --- Entering and leaving

    /// <summary>Moves the ally in from the left, and the enemies from the right.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        StepIn(HelperFigure.Rect, -EntranceWay, delay: 0);
        foreach (var cast in DlcSection.GetAllBelow<MissionCast>()) StepIn(cast.Group, EntranceWay, EntranceDelay);
        yield break;

        static void StepIn(LayoutRect figure, float from, float delay)
        {
            var position = figure.AnchoredPosition;
            figure.AnchoredPosition = position + new Vector2(from, 0);
            figure.MoveTo(position, EntranceSeconds, Ease.Out, delay);
        }
    }

    /// <summary>Stores the selected team as the default one for such battles.</summary>
    public override IEnumerator ControllerWillDisappear()
    {
        if (!_navigatingToBattle) yield return Team.KeepChoice();
    }

    public override void ControllerDidAppear() => StartRoutine(WatchBalance());

    public override void ControllerDidDisappear() => Team.Recycle();

    public override IEnumerator ModalWillDisappear(IModalController modal)
    {
        Team.ModalWillDisappear(modal);
        yield break;
    }

    // --- Display

    private Asset? Header =>
        string.IsNullOrEmpty(Mission.SoloBattlePrepHeaderAssetId) ? null : Data.Assets.GetValueOrDefault(Mission.SoloBattlePrepHeaderAssetId);

    private void SetupTitle()
    {
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), "");
        NavigationBar.RightDecoration.Object.Active = false;
        var item = NavigationItemTemplate.Make(NavigationBar.MiddleContainer).Need<NavigationBarMiddleTextImage>();
        item.Title.Text = $"{TEAM_NAVIGATION_TITLE}";
        item.LeftSubtitle.Text = $"{Mission.Display}";
        item.LeftImage.Object.GetOrAdd<AsyncImage>().Setup(Data.Affinities[Mission.AffinityId].IconAsset);
        var isInBar = GamerHudBar.CurrencyShownOnBar(Mission.CurrencyId);
        item.RightImage.Object.Active = item.RightSubtitle.Object.Active = !isInBar;
        if (!isInBar && Data.Currencies.GetValueOrDefault(Mission.CurrencyId) is { } currency)
        {
            item.RightImage.Object.GetOrAdd<AsyncImage>().Setup(currency.Asset);
            item.RightSubtitle.Object.GetOrAdd<TemplateAssetCurrencyText>().ShowBalance(currency);
        }
        item.UpdatePadding();
    }

    private void SetupBattleButton()
    {
        BattleButton.Setup(_ => OnBattleButtonPressed());
        BattleCurrency.Setup(Data.Currencies.GetValueOrDefault(Mission.CurrencyId)?.Asset);
        BattleCost.Text = Util.Format("{0:N0}", Mission.CurrencyCost);
    }

    private void SetupStage()
    {
        Stage.Show(BattlePlace.StageOf(Mission.EnvironmentAssetId, Mission.ParentId));
        HelperSection.Active = Helper is not null;
        if (Helper is { } hero)
        {
            var asset = hero.HeroAsset;
            HelperFigure.Setup(asset?.BundleId, asset?.GetAnimAssetPath(), AssetType.HeroAnimated);
            HelperFigure.Object.GetOrAdd<AsyncAmbientFX>().Setup(asset?.BundleId, asset?.GetAmbientFxAssetPath(), AssetType.HeroAmbientFX);
            HelperGamerDisplay.Text = HELPER_GAMER_DISPLAY_FORMAT.Format(Model.SelectedHelper!.DisplayWithTag);
            HelperLevel.Text = MissionTexts.LEVEL_FORMAT.Format(hero.LevelDisplay);
            HelperAffinity.Setup(Data.Affinities[hero.ConfigHero.AffinityId].IconAsset);
            foreach (var (place, star) in HelperStars.Index()) star.Object.Active = place < hero.ConfigHero.RarityId;
        }
        if (Header is not { } header || AssetLoader.GetSync<ObjectTemplate>(header) is not { } template) return;
        var view = template.Make(DlcSection).Need<TemplateAssetView>();
        view.Rect.Fill();
        var templateIds = Mission.SoloBattlePrepHeaderTemplateIds ?? [];
        if (view is TemplateMissionView mission) mission.Setup(Mission, AssetLoader, templateIds);
        else view.Setup(AssetLoader, templateIds);
        foreach (var cast in DlcSection.GetAllBelow<MissionCast>(inactiveToo: true)) cast.Arrange(hasHelper: Helper is not null);
    }

    private void EnlargeStage()
    {
        StageSection.SetInset(Edge.Top, 0, StageSection.Height + FirstStageSpace);
        TeamSection.OffsetMax -= new Vector2(0, FirstStageSpace);
        Stage.Zoom *= FirstStageZoom;
        HelperFigure.Rect.LocalScale *= FirstStageZoom;
        foreach (var cast in DlcSection.GetAllBelow<MissionCast>(inactiveToo: true)) cast.Enlarge(FirstStageZoom);
    }

    private void UpdateBattleButton()
    {
        _canPay = Balance >= Mission.CurrencyCost;
        BattleButton.Disabled = !_canPay || !Team.HasHeroes;
        DarkenButton.Recolor(BattleCost, _canPay ? Color.White : MissingColor);
    }

    /// <summary>Updates the button when the currency has recharged, or the player has bought some.</summary>
    private IEnumerator WatchBalance()
    {
        while (true)
        {
            yield return Wait.Seconds(BalanceCheckSeconds);
            if (Balance >= Mission.CurrencyCost != _canPay) UpdateBattleButton();
        }
    }

    /// <summary>The player's balance of the mission's currency.</summary>
    private long Balance => Player.GetCurrency(Mission.CurrencyId)?.AmountNow ?? 0;

    // --- The battle

    private void OnBattleButtonPressed()
    {
        StartRoutineFast(SyncTeamBeforeBattle(Team.GroupIndex, Team.SelectedPage));
    }

    /// <summary>Sends the team to the server, which needs it for the battle.</summary>
    private IEnumerator SyncTeamBeforeBattle(int groupIndex, int teamIndex)
    {
        if (Teams.SyncServerIfNeeded() is { } response)
        {
            yield return response.Blocking($"{PREPARING_TEAM_SPINNER}");
            // The transport has shown the error.
            if (response.Payload is null) yield break;
        }
        ActuallyStartBattle(groupIndex, teamIndex);
    }

    private void ActuallyStartBattle(int groupIndex, int teamIndex)
    {
        // The mission's event has just ended, and the screen is about to close.
        if (Model.IsOver) SceneManager.Instance.CheckNow();
        else PlayerUtils.EnterMissionFlowIfAllowed(Model.MissionId, Scene.BattlePreparation, () => StartBattle(groupIndex, teamIndex));
    }

    private void StartBattle(int groupIndex, int teamIndex)
    {
        _navigatingToBattle = true;
        Teams.SetTeamGroupForSituation(groupIndex, teamIndex, Mission, sync: false);
        // The back button after the battle returns to the selection of the mission.
        foreach (var record in SceneManager.Instance.NavigationStack)
            if (record.Model.Scene == Scene.HelperSelection) record.Model.RemoveFromStack = true;
        Model.RemoveFromStack = true;
        SceneManager.Instance.PushScene(BattleSceneModel.CreateMissionModel(
            Model.MissionId, Model.SelectedHelper, groupIndex, teamIndex, Scrolls, World.Random.Next(), debug: false));
    }
}
