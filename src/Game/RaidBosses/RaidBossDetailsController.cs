using System.Collections;
using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows a raid boss with its skills and everybody who fights it, and attacks it with the chosen team.</summary>
public sealed partial class RaidBossDetailsController : SceneController<RaidBossDetailsModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_FIGHTERS = LocalizedString.Create("RAID_BOSS_DETAILS_FIGHTERS_FORMAT", "{0} of {1} players"),
        RAID_BOSS_POWER_ATTACK = LocalizedString.Create("RAID_BOSS_POWER_ATTACK_FORMAT", "{0:0.#}x DAMAGE"),
        RAID_BOSS_BEST = LocalizedString.Create("RAID_BOSS_BEST_FORMAT", "Your best: {0:N0}");

    private List<RBParticipant>? _shownPlayers;
    private double _shownHealth;

    [Set] public required ScrollView Page { get; init; }
    [Set] public required StageWindow Stage { get; init; }

    /// <summary>The boss's figure.</summary>
    [Set] public required AsyncSkeleton Look { get; init; }

    [Set] public required CountdownTimerDisplay Escape { get; init; }
    [Set] public required HudBar Health { get; init; }
    [Set] public required Label HealthText { get; init; }
    [Set] public required AsyncImage Affinity { get; init; }
    [Set] public required Label Fighters { get; init; }
    [Set] public required RaidBossStrikeView Strike { get; init; }

    /// <summary>Visible while the boss can be attacked.</summary>
    [Set] public required SceneObject BattleRow { get; init; }

    [Set] public required DarkenButton AttackButton { get; init; }
    [Set] public required Label AttackCost { get; init; }
    [Set] public required DarkenButton PowerAttackButton { get; init; }
    [Set] public required Label PowerAttackCost { get; init; }

    /// <summary>How much more damage a power attack does.</summary>
    [Set] public required Label PowerAttackText { get; init; }

    [Set] public required Label RallyText { get; init; }
    [Set] public required DarkenButton RallyButton { get; init; }

    /// <summary>Replaces <see cref="BattleRow"/> when the fight is over.</summary>
    [Set] public required SceneObject ResultsRow { get; init; }
    [Set] public required DarkenButton ResultsButton { get; init; }

    /// <summary>What attacks cost.</summary>
    [Set] public required List<AsyncImage> EnergyImages { get; init; }

    [Set] public required Label Energy { get; init; }
    [Set] public required DarkenButton RewardsButton { get; init; }
    [Set] public required TeamPanel Team { get; init; }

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

    private RaidBossObservable Observed => Model!.RaidBossInstance;
    private RaidBoss Boss => Observed.RaidBoss;
    private Config.RaidBoss ConfigBoss => Boss.ConfigRaidBoss!;

    private Profile.Currency? Purse => ProfileManager.Player!.Currencies?.GetValueOrDefault(ConfigBoss.DerivedAttackCurrencyId);

    private long Balance => Purse is { } purse ? purse.GetEstimatedAmountNow(purse.Max) : 0;

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return RaidBossRequests.SpawnSamples();
        callback(new RaidBossDetailsModel { RaidBossInstance = new(ProfileManager.Player!.RaidBosses![0]) });
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model!.Title, MissionTexts.LEVEL_FORMAT.Format(Boss.Level + 1));
        Stage.Show($"stages/{ConfigBoss.EnvironmentAssetId}");
        var asset = Data.HeroAssets.GetValueOrDefault(ConfigBoss.HeroAssetId);
        Look.Setup(asset?.BundleId, asset?.GetAnimAssetPath(), AssetType.HeroAnimated);
        if (asset is not null) Affinity.Setup(Data.Affinities[asset.AffinityId].IconAsset);
        Escape.SetupWithTargetDateTime(Boss.EscapeTime.ToDateTime());

        var energy = Data.Currencies.GetValueOrDefault(ConfigBoss.DerivedAttackCurrencyId);
        foreach (var image in EnergyImages) image.Setup(energy?.Asset);
        Energy.Text = Purse is { Max: > 0 and var most } ? Util.Format("{0:N0}/{1:N0}", Balance, most) : Util.Format("{0:N0}", Balance);
        (AttackCost.Text, PowerAttackCost.Text) = ($"{ConfigBoss.DerivedNormalAttackCost}", $"{ConfigBoss.DerivedPowerAttackCost}");
        PowerAttackText.Text = RAID_BOSS_POWER_ATTACK.Format(ConfigBoss.DerivedPowerAttackDamageMultiplier);
        AttackButton.Setup(_ => StartRoutine(Attack(isPowerAttack: false)));
        PowerAttackButton.Setup(_ => StartRoutine(Attack(isPowerAttack: true)));
        RewardsButton.Setup(_ => ShowRewards());
        ResultsButton.Setup(_ => ShowRewards());
        RallyButton.Setup(_ => SceneManager.Instance.PushScene(new RaidBossRallySelectionModel { RaidBossObservable = RaidBossObservable.ForwardObservable(Observed) }));

        Model.ScrollUtil ??= new(ProfileManager.Player!, Boss);
        Model.ScrollUtil.CleanseScrolls();
        Team.TeamShown += OnTeamShown;
        Team.Setup(Boss, Model.ScrollUtil, helper: null);
        ShowHealth();
        ShowState();
        Observed.Changed += OnBossChanged;
        RaidBossRally.ConfirmOnce(Observed);
        StartRoutine(PollDetails());
        StartRoutine(RestorePosition());
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        Model!.VerticalNormalizedPosition = Page.VerticalNormalizedPosition;
        yield break;
    }

    /// <summary>Stores the selected team as the default one for this boss.</summary>
    public override IEnumerator ControllerWillDisappear() => Team.KeepChoice();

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

    /// <summary>The page has its full height when the first team is shown.</summary>
    private IEnumerator RestorePosition()
    {
        while (Skills.Children.Count == 0) yield return null;
        yield return Wait.EndOfFrame;
        World.Layout.Rebuild(Page.Content);
        Page.VerticalNormalizedPosition = Model!.VerticalNormalizedPosition;
    }

    /// <summary>Requests the state of the boss again and again, as others fight it too. Failures are ignored, since the next poll follows soon.</summary>
    private IEnumerator PollDetails()
    {
        while (Boss.GetState() is not (RaidBoss.State.Victory or RaidBoss.State.Killed or RaidBoss.State.Escaped))
        {
            yield return Wait.Seconds((float)Data.PollSettings.RaidBossIntervalFrequentSeconds);
            var details = ThriftServer.Instance.SendWithErrors(new RBDetailsRequest(Boss.Id) { Revision = Boss.Revision }, muteError: true);
            yield return details;
            if (details.Payload is { } answer) Observed.RaidBossDidChange(answer.RaidBoss, answer.Participants, sourceId: null, playersToRally: null);
        }
        ShowState();
    }

    private void OnBossChanged(RaidBossObservable observable, List<Profile.SocialBasicInfo>? rallied)
    {
        var striker = Boss.LastStrikeGamer;
        var isStrike = !ConfigBoss.IsHighScoreMode && Boss.CurrentHealthAsDouble < _shownHealth && striker is not null && striker.GamerId != ProfileManager.Player?.BasicInfo?.GamerId;
        // The health falls when the attacker hits the boss.
        if (isStrike) Strike.Show(striker!, ShowHealth);
        else ShowHealth();
        ShowState();
    }

    private void ShowHealth()
    {
        _shownHealth = Boss.CurrentHealthAsDouble;
        Health.Show(ConfigBoss.IsHighScoreMode ? 1 : (float)(_shownHealth / Boss.MaxHealth));
        HealthText.Text = ConfigBoss.IsHighScoreMode ? RAID_BOSS_BEST.Format(Boss.BestDamageAsDoubleByMe) : Util.Format("{0:N0} / {1:N0}", _shownHealth, Boss.MaxHealth);
    }

    private void ShowState()
    {
        BattleRow.Active = Boss.IsOngoing;
        ResultsRow.Active = !Boss.IsOngoing;
        Fighters.Text = RAID_BOSS_FIGHTERS.Format(Boss.Participants, ConfigBoss.MaxParticipants);
        RallyText.Text = RaidBossRally.HintFor(Observed);
        RallyButton.Disabled = !Boss.IsShareable;
        ShowPlayers();
    }

    private void ShowPlayers()
    {
        if (_shownPlayers == Observed.Participants) return;
        _shownPlayers = Observed.Participants;
        foreach (var row in Players.Children.ToArray()) row.Destroy();
        RaidBossParticipantView.AddRows(Players, ParticipantTemplate, Observed);
        NobodyText.Active = !_shownPlayers.Exists(static player => player.Battles > 0);
    }

    private void OnTeamShown()
    {
        AttackButton.Disabled = PowerAttackButton.Disabled = !Team.HasHeroes;
        ShowSkills();
    }

    /// <summary>Shows which heroes and relics of the team counter the boss's skills.</summary>
    private void ShowSkills()
    {
        var (player, team) = (ProfileManager.Player!, Team.Team);
        var skills = new BattleEnemy(ConfigManager.Data, ConfigBoss).IntelUiSkills;
        while (Skills.Children.Count < skills.Count) Skills.Make(SkillTemplate);
        foreach (var (row, skill) in Skills.Children.Zip(skills))
            row.Need<RaidBossIntelSkillView>().Setup(skill, team?.GetEquippedHeroes(player.Heroes ?? []) ?? [], team?.GetEquippedRelics(player.Relics ?? []) ?? []);
    }

    /// <summary>When the fight is over, the way back from the rewards skips this screen.</summary>
    private void ShowRewards()
    {
        Model!.RemoveFromStack = !Boss.IsOngoing;
        SceneManager.Instance.PushScene(new RaidBossRewardsModel { RaidBossObservable = RaidBossObservable.ForwardObservable(Observed) });
    }
}
