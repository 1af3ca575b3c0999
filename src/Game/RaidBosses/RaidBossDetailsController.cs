using System.Collections;
using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows a raid boss, and attacks it with the chosen team.</summary>
public sealed class RaidBossDetailsController : SceneController<RaidBossDetailsModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_FIGHTERS = LocalizedString.Create("RAID_BOSS_DETAILS_FIGHTERS_FORMAT", "{0} of {1} players"),
        RAID_BOSS_POWER_ATTACK = LocalizedString.Create("RAID_BOSS_POWER_ATTACK_FORMAT", "{0:0.#}x DAMAGE"),
        RAID_BOSS_BEST = LocalizedString.Create("RAID_BOSS_BEST_FORMAT", "Your best: {0:N0}"),
        RAID_BOSS_NO_ENERGY = LocalizedString.Create("RAID_BOSS_NO_ENERGY", "NOT ENOUGH {0}"),
        RAID_BOSS_NO_ENERGY_DETAILS = LocalizedString.Create("RAID_BOSS_NO_ENERGY_DETAILS", "They come back with time. The boss waits.");

    [Set] public required StageWindow Stage { get; init; }

    /// <summary>The boss's figure.</summary>
    [Set] public required AsyncSkeleton Look { get; init; }

    [Set] public required CountdownTimerDisplay Escape { get; init; }
    [Set] public required HudBar Health { get; init; }
    [Set] public required Label HealthText { get; init; }
    [Set] public required AsyncImage Affinity { get; init; }
    [Set] public required Label Fighters { get; init; }

    [Set] public required DarkenButton AttackButton { get; init; }
    [Set] public required Label AttackCost { get; init; }
    [Set] public required DarkenButton PowerAttackButton { get; init; }
    [Set] public required Label PowerAttackCost { get; init; }

    /// <summary>How much more damage a power attack does.</summary>
    [Set] public required Label PowerAttackText { get; init; }

    /// <summary>What attacks cost.</summary>
    [Set] public required List<AsyncImage> EnergyImages { get; init; }

    [Set] public required Label Energy { get; init; }
    [Set] public required DarkenButton RewardsButton { get; init; }
    [Set] public required ScrollableTeamView TeamView { get; init; }

    private static Data Data => ConfigManager.Data;
    private static TeamUtil Teams => TeamUtil.Instance;

    private RaidBoss Boss => Model!.RaidBossInstance.RaidBoss;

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
        Health.Show(ConfigBoss.IsHighScoreMode ? 1 : (float)(Boss.CurrentHealthAsDouble / Boss.MaxHealth));
        HealthText.Text = ConfigBoss.IsHighScoreMode ? RAID_BOSS_BEST.Format(Boss.BestDamageAsDoubleByMe) : Util.Format("{0:N0} / {1:N0}", Boss.CurrentHealthAsDouble, Boss.MaxHealth);
        Fighters.Text = RAID_BOSS_FIGHTERS.Format(Boss.Participants, ConfigBoss.MaxParticipants);

        var energy = Data.Currencies.GetValueOrDefault(ConfigBoss.DerivedAttackCurrencyId);
        foreach (var image in EnergyImages) image.Setup(energy?.Asset);
        Energy.Text = Purse is { Max: > 0 and var most } ? Util.Format("{0:N0}/{1:N0}", Balance, most) : Util.Format("{0:N0}", Balance);
        (AttackCost.Text, PowerAttackCost.Text) = ($"{ConfigBoss.DerivedNormalAttackCost}", $"{ConfigBoss.DerivedPowerAttackCost}");
        PowerAttackText.Text = RAID_BOSS_POWER_ATTACK.Format(ConfigBoss.DerivedPowerAttackDamageMultiplier);
        AttackButton.Setup(_ => StartRoutine(Attack(isPowerAttack: false)));
        PowerAttackButton.Setup(_ => StartRoutine(Attack(isPowerAttack: true)));
        RewardsButton.Setup(_ => SceneManager.Instance.PushScene(new RaidBossRewardsModel { RaidBossObservable = RaidBossObservable.ForwardObservable(Model.RaidBossInstance) }));

        TeamView.PageShown += OnPageShown;
        TeamView.SetupTeamListButton(_ => OpenTeamList());
        var (group, team) = Teams.GetTeamIndexForSituation(Boss);
        ShowTeams(group, team);
        yield break;
    }

    public override void ControllerDidDisappear() => TeamView.Recycle();

    public override IEnumerator ModalWillDisappear(IModalController modal)
    {
        if (modal.SceneModel?.Scene is QV.Scene.TeamSelectionModal or QV.Scene.TeamGroupModal)
            ShowTeams(UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex);
        yield break;
    }

    private void ShowTeams(int group, int team) =>
        TeamView.SetupWithTeams(Teams.GetTeamGroup(group).Teams, ProfileManager.Player!, [], group, team, helper: null, addLastLockedIfPossible: false, Boss);

    /// <summary>The list shows the teams of the default group.</summary>
    private void OpenTeamList()
    {
        (UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex) = (TeamView.TeamGroupIndex, TeamView.SelectedPage);
        TeamSelectionModalModel.Open(TeamView.PagingIndicator, Model!);
    }

    private void OnPageShown(int page) =>
        AttackButton.Disabled = PowerAttackButton.Disabled = Teams.GetTeam(TeamView.TeamGroupIndex, page).GetEquippedHeroes(ProfileManager.Player!.Heroes ?? []).Count == 0;

    private IEnumerator Attack(bool isPowerAttack)
    {
        var cost = isPowerAttack ? ConfigBoss.DerivedPowerAttackCost : ConfigBoss.DerivedNormalAttackCost;
        if (Balance < cost)
        {
            ErrorPopup.ShowAlertOne(RAID_BOSS_NO_ENERGY.Format($"{Data.Currencies[ConfigBoss.DerivedAttackCurrencyId].Display}".ToUpperInvariant()), $"{RAID_BOSS_NO_ENERGY_DETAILS}", $"{LocalizedButtonStrings.OK_UPPERCASE}");
            yield break;
        }
        var (group, team) = (TeamView.TeamGroupIndex, TeamView.SelectedPage);
        // Send pending team changes first, since the server uses its own copy of the team.
        if (Teams.SyncServerIfNeeded() is { } sync)
        {
            using (BlockableEventSystem.Instance.SceneInputBlocker()) yield return sync;
            if (sync.Payload is null) yield break;
        }
        Teams.SetTeamGroupForSituation(group, team, Boss, sync: false);
        var battle = BattleSceneModel.CreateRaidBossModel(Model!.RaidBossInstance, group, team, isPowerAttack, scrollsList: [], playersToRally: []);
        battle.PreviousBestDamage = Boss.BestDamageAsDoubleByMe;
        SceneManager.Instance.PushScene(battle);
    }
}
