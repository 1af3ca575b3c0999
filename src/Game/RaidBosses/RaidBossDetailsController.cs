using System.Collections;
using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows a raid boss with its skills and everybody who fights it, and attacks it with the chosen team.</summary>
public sealed partial class RaidBossDetailsController : SceneController<RaidBossDetailsModel>, IStaticLocalizer
{
    private (List<RBParticipant> Players, bool IsOngoing) _shown;
    private bool _isComplete;
    private RaidBossInstanceViewAnimator _stats = null!;

    [Set] public required ScrollView Page { get; init; }
    [Set] public required StageWindow Stage { get; init; }

    /// <summary>Has the boss's own background, in front of the stage.</summary>
    [Set] public required SceneObject Background { get; init; }

    /// <summary>The boss's figure.</summary>
    [Set] public required AsyncSkeleton Look { get; init; }

    [Set] public required RaidBossFighters Fighters { get; init; }

    /// <summary>The parent of the boss's own view.</summary>
    [Set] public required SceneObject BossStatsAnchor { get; init; }

    /// <summary>Contains the other bosses of a series.</summary>
    [Set] public required SceneObject Nameplates { get; init; }

    /// <summary>Visible while the boss can be attacked.</summary>
    [Set] public required SceneObject BattleRow { get; init; }

    /// <summary>The buttons in <see cref="BattleRow"/> for bosses that name no others.</summary>
    [Set] public required string BattleRowTemplate { get; init; }

    /// <summary>Replaces <see cref="BattleRow"/> when the fight is over.</summary>
    [Set] public required SceneObject ResultsRow { get; init; }
    [Set] public required DarkenButton ResultsButton { get; init; }
    [Set] public required Label ResultsText { get; init; }

    [Set] public required TeamPanel Team { get; init; }

    /// <summary>Visible if the boss has skills that players may know.</summary>
    [Set] public required SceneObject SkillsHeading { get; init; }

    /// <summary>Contains a row for each skill of the boss.</summary>
    [Set] public required SceneObject Skills { get; init; }
    [Set] public required string SkillTemplate { get; init; }

    /// <summary>Contains a row for each player who has fought.</summary>
    [Set] public required SceneObject Players { get; init; }
    [Set] public required string ParticipantTemplate { get; init; }

    /// <summary>Visible while nobody has fought.</summary>
    [Set] public required SceneObject NobodyText { get; init; }

    private static Data Data => ConfigManager.Data;
    private static TeamUtil Teams => TeamUtil.Instance;

    private RaidBossObservable Observed => Model.RaidBossInstance;
    private RaidBoss Boss => Observed.RaidBoss;
    private Config.RaidBoss ConfigBoss => Boss.ConfigRaidBoss!;

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return RaidBossRequests.SpawnSamples();
        callback(new RaidBossDetailsModel { RaidBossInstance = new(ProfileManager.Player.RaidBosses![0]) });
    }

    public override IEnumerator SetupAssetDependencies()
    {
        // The profile, from which toasts open the boss, doesn't know who has fought.
        if (Observed.NeedsRefresh || (Boss.Participants > 0 && Observed.Participants.Count == 0))
        {
            // After a boss of a series, the next one follows.
            if (Boss.MultiBossParent?.Current is { } next && next.Id != Boss.Id) Model.RaidBossInstance = new(next);
            var details = ThriftServer.Instance.SendWithErrors(new RBDetailsRequest(Boss.Id) { Revision = Boss.Revision });
            yield return details;
            // If the server refuses it, the screen shows what is known.
            Observed.RaidBossDidChange(details.Payload?.RaidBoss, details.Payload?.Participants, sourceId: null, playersToRally: null);
        }
        // Others may have fought while another screen was open.
        else if (Observed.Latest is var latest && latest.Id == Boss.Id && latest.Revision > Boss.Revision) Observed.Adopt(latest);
        foreach (var config in Boss.ConfigRaidBosses)
        {
            AssetLoader.AddSync<ObjectTemplate>(Data.Assets[config.DetailsAssetId]);
            TemplateUtilities.PrefetchAssets(AssetLoader, config.DetailsTemplatePrefetch);
        }
        if (ConfigBoss.MultiBoss?.DetailsAsset is { } plate) AssetLoader.AddSync<ObjectTemplate>(plate);
        PrefetchViews();
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, MissionTexts.LEVEL_FORMAT.Format(Boss.Level + 1));
        ShowEnergy();
        Stage.Show(BattlePlace.StageOf(ConfigBoss.EnvironmentAssetId));
        Look.Setup(ConfigBoss.SkinnedHeroAsset?.BundleId, ConfigBoss.SkinnedHeroAsset?.GetAnimAssetPath(), AssetType.HeroAnimated);
        Look.Object.GetOrAdd<AsyncAmbientFX>().Setup(ConfigBoss.SkinnedHeroAsset?.BundleId, ConfigBoss.SkinnedHeroAsset?.GetAmbientFxAssetPath(),
            AssetType.HeroAmbientFX);
        Look.Object.Need<Figure>().Frenzy = Boss.IsFrenzied;
        _stats = AssetLoader.NeedAsset<ObjectTemplate>(ConfigBoss.DetailsAssetId).Make(BossStatsAnchor).Need<RaidBossInstanceViewAnimator>();
        _stats.OnShakeCallback = () => Look.Object.Need<Figure>().PlayOnce("Hit");
        foreach (var button in _stats.Object.GetAllBelow<RaidBossDetailsRewardsButton>(inactiveToo: true))
            button.Object.Need<DarkenButton>().Setup(_ => ShowRewards());
        ShowSeries();

        SetupViews();
        ResultsButton.Setup(_ => ShowRewards());

        Model.ScrollUtil ??= new(ProfileManager.Player, Boss);
        Model.ScrollUtil.CleanseScrolls();
        Team.TeamShown += OnTeamShown;
        Team.IntelFor = team => new RaidBossTeamIntelSceneModel(ProfileManager.Player, team, Observed.Latest) { Scrolls = Model.ScrollUtil.Scrolls };
        Team.Setup(Boss, Model.ScrollUtil, helper: null);
        ShowBoss(immediate: true);
        Observed.Changed += OnBossChanged;
        RaidBossRally.ConfirmOnce(Observed);
        StartRoutine(PollDetails());
        yield break;
    }

    /// <summary>The page has its full height when the first team is shown.</summary>
    public override void RestoreScrollPosition() => StartRoutine(RestoreScrollPositionWhen(() => _isComplete));

    /// <summary>Stores the selected team as the default one for this boss.</summary>
    public override IEnumerator ControllerWillDisappear()
    {
        Model.IsRallyChecked = RallyCheckbox.Live()?.IsChecked;
        return Team.KeepChoice();
    }

    public override void ControllerDidDisappear()
    {
        Observed.Changed -= OnBossChanged;
        Team.Recycle();
    }

    public override IEnumerator ModalWillDisappear(IModalController modal)
    {
        Team.ModalWillDisappear(modal);
        yield break;
    }

    // --- Display

    /// <summary>Shows the player's energy for attacks in the navigation bar, unless the top bar has it.</summary>
    private void ShowEnergy()
    {
        // The bar may still have the counter of another boss's page.
        NavigationBar.RightContainer.Transform.DestroyChildren();
        if (ConfigBoss.DerivedAttackCurrency is not { } energy || GamerHudBar.CurrencyShownOnBar(energy.CurrencyId)) return;
        var counter = NavigationBar.RightContainer.Make("raidBosses/energy");
        counter.NeedBelow<AsyncImage>(inactiveToo: true).Setup(energy.Asset);
        counter.NeedBelow<TemplateAssetCurrencyText>(inactiveToo: true).ShowBalance(energy);
    }

    /// <summary>Requests the state of the boss again and again, as others fight it too. Failures are ignored, since the next poll follows soon.</summary>
    private IEnumerator PollDetails()
    {
        while (Boss.GetState() is not (RaidBoss.State.Victory or RaidBoss.State.Killed or RaidBoss.State.Escaped))
        {
            var (state, next) = (Boss.GetState(), Clock.Time + Data.PollSettings.RaidBossIntervalFrequentSeconds);
            // A boss escapes by the clock.
            yield return Wait.Until(() => Clock.Time >= next || Boss.GetState() != state);
            var details = ThriftServer.Instance.SendWithErrors(new RBDetailsRequest(Boss.Id) { Revision = Boss.Revision }, muteError: true);
            yield return details;
            if (details.Payload is { } answer) Observed.RaidBossDidChange(answer.RaidBoss, answer.Participants, sourceId: null, playersToRally: null);
        }
        ShowBoss(immediate: true);
    }

    private void OnBossChanged(RaidBossObservable observable, List<Profile.SocialBasicInfo> rallied) => ShowBoss(immediate: false);

    private void ShowBoss(bool immediate)
    {
        _stats.Setup(Boss, AssetLoader, ConfigBoss.DetailsTemplateIds, immediate);
        ShowState();
    }

    private void ShowState()
    {
        BattleRow.Active = Boss.IsOngoing;
        ResultsRow.Active = !Boss.IsOngoing;
        // Another boss of the series follows.
        if (Boss.Interstitial) ResultsText.Text = $"{LocalizedButtonStrings.CONTINUE_UPPERCASE}";
        ShowDebugSection();
        ShowButtons();
        ShowPlayers();
    }

    private void ShowPlayers()
    {
        if (_shown == (Observed.Participants, Boss.IsOngoing)) return;
        _shown = (Observed.Participants, Boss.IsOngoing);
        Fighters.Show(_shown.Players);
        RaidBossParticipantView.ShowRows(Players, ParticipantTemplate, Observed, AssetLoader);
        NobodyText.Active = !_shown.Players.Exists(static player => player.Battles > 0);
    }

    private void OnTeamShown()
    {
        foreach (var button in BattleButtons) button.Object.Need<DarkenButton>().Disabled = !Team.HasHeroes;
        ShowSkills();
        _isComplete = true;
    }

    /// <summary>Shows which heroes and relics of the team counter the boss's skills.</summary>
    private void ShowSkills()
    {
        var (player, team) = (ProfileManager.Player, Team.Team);
        var skills = new BattleEnemy(ConfigManager.Data, ConfigBoss).IntelUiSkills;
        SkillsHeading.Active = skills.Count > 0;
        while (Skills.Children.Count < skills.Count) Skills.Make(SkillTemplate);
        foreach (var (row, skill) in Skills.Children.Zip(skills))
            row.Need<RaidBossIntelSkillView>().Setup(skill, team?.GetEquippedHeroes(player.Heroes ?? []) ?? [],
                team?.GetEquippedRelics(player.Relics ?? []) ?? []);
    }

    /// <summary>When the fight is over, the way back from the rewards skips this screen, unless another boss of the series is left.</summary>
    private void ShowRewards()
    {
        var rewards = new RaidBossRewardsModel
        {
            RaidBossObservable = RaidBossObservable.ForwardObservable(Observed), UseNoScore = true,
            ShowAllTimeBest = false
        };
        if (!Boss.IsOngoing && Boss.MultiBossParent?.Alive.Any() != true) Model.RemoveFromStack = true;
        SceneManager.Instance.PushScene(rewards);
    }
}
