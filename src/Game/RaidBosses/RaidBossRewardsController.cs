using System.Collections;
using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows the rewards and participants of a raid boss. When the fight is over, the player claims the rewards here.</summary>
public sealed class RaidBossRewardsController : SceneController<RaidBossRewardsModel>, IStaticLocalizer
{
    public static readonly LocalizedString RAID_BOSS_OBJECTIVE_ESCAPED = LocalizedString.Create("RAID_BOSS_OBJECTIVE_ESCAPED", "Boss Escaped");

    private static readonly LocalizedString
        RAID_BOSS_REWARDS_CLAIM = LocalizedString.Create("RAID_BOSS_REWARDS_CLAIM", "CLAIM"),
        RAID_BOSS_REWARDS_DISMISS = LocalizedString.Create("RAID_BOSS_REWARDS_DISMISS", "DISMISS"),
        RAID_BOSS_REWARDS_CLAIMING = LocalizedString.Create("RAID_BOSS_REWARDS_CLAIMING", "Claiming..."),
        RAID_BOSS_REWARDS_DISMISSING = LocalizedString.Create("RAID_BOSS_REWARDS_DISMISSING", "Dismissing..."),
        RAID_BOSS_OBJECTIVE_VICTORY = LocalizedString.Create("RAID_BOSS_OBJECTIVE_VICTORY", "Boss Defeated"),
        RAID_BOSS_OBJECTIVE_FULL = LocalizedString.Create("RAID_BOSS_OBJECTIVE_FULL", "Boss Full"),
        RAID_BOSS_OBJECTIVE_KILLED = LocalizedString.Create("RAID_BOSS_OBJECTIVE_KILLED", "Boss Killed"),
        RAID_BOSS_OBJECTIVE_HSM = LocalizedString.Create("RAID_BOSS_OBJECTIVE_HSM", "Battle Rewards");

    /// <summary>The boss's figure.</summary>
    [Set] public required AsyncSkeleton Look { get; init; }

    [Set] public required Label Ribbon { get; init; }
    [Set] public required SceneObject List { get; init; }

    /// <summary>Shows the list, above the buttons.</summary>
    [Set] public required ScrollView Viewport { get; init; }

    /// <summary>The head of the players' rows. Objectives are inserted before it.</summary>
    [Set] public required SceneObject PlayersHeader { get; init; }

    [Set] public required string ObjectiveTemplate { get; init; }
    [Set] public required string ParticipantTemplate { get; init; }

    [Set] public required DarkenButton ClaimDismissButton { get; init; }
    [Set] public required DarkenButton ContinueButton { get; init; }

    private RaidBoss Shown => Model!.RaidBossObservable.RaidBoss;

    private bool IsScored => Shown.ConfigRaidBoss is { IsHighScoreMode: true };

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return RaidBossRequests.SpawnSamples();
        callback(new RaidBossRewardsModel { RaidBossObservable = new(ProfileManager.Player!.RaidBosses![0]) });
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        NavigationBar.SetupNavigationItems(Shown.IsOngoing && !IsScored ? static _ => SceneManager.Instance.PopScene() : null, Model!.Title);
        var (data, boss, players) = (ConfigManager.Data, Shown, Model.RaidBossObservable.Participants);
        var config = boss.ConfigRaidBoss!;
        if (data.HeroAssets.GetValueOrDefault(config.HeroAssetId) is { } asset) Look.Setup(asset.BundleId, asset.GetAnimAssetPath(), AssetType.HeroAnimated);
        Ribbon.Text = $"{(Shown.IsOngoing ? RAID_BOSS_OBJECTIVE_HSM : boss.GetState() switch
        {
            RaidBoss.State.Victory => RAID_BOSS_OBJECTIVE_VICTORY,
            RaidBoss.State.Killed => RAID_BOSS_OBJECTIVE_KILLED,
            RaidBoss.State.Full => RAID_BOSS_OBJECTIVE_FULL,
            _ => RAID_BOSS_OBJECTIVE_ESCAPED,
        })}";

        var ownParticipant = players.Find(static part => part.Gamer.GamerId == ProfileManager.Player?.BasicInfo?.GamerId);
        foreach (var (objective, rewards) in config.ObjectiveIds.Zip(config.RewardIds).Select(pair => (data.RaidBossObjectives[pair.First], data.RaidBossRewards[pair.Second])).OrderBy(static it => it.Item1.DisplayOrder))
        {
            var view = List.Make(ObjectiveTemplate);
            view.SiblingIndex = PlayersHeader.SiblingIndex;
            view.Need<RaidBossObjectiveView>().Setup(objective, rewards, boss, ownParticipant);
        }
        PlayersHeader.Active = players.Count > 0;
        RaidBossParticipantView.AddRows(List, ParticipantTemplate, Model.RaidBossObservable);

        ClaimDismissButton.Object.Active = !Shown.IsOngoing;
        ContinueButton.Object.Active = Shown.IsOngoing && IsScored;
        if (Shown.IsOngoing && !IsScored) Viewport.Rect.Fill();
        ClaimDismissButton.Object.GetBelow<Label>(inactiveToo: true)!.Text = $"{(boss.GetState() == RaidBoss.State.Victory ? RAID_BOSS_REWARDS_CLAIM : RAID_BOSS_REWARDS_DISMISS)}";
        ClaimDismissButton.Setup(_ => StartRoutine(Claim()));
        ContinueButton.Setup(static _ => SceneManager.Instance.PopScene());
        yield break;
    }

    public override void BackButtonCallback()
    {
        if (Shown.IsOngoing) SceneManager.Instance.PopScene();
        else StartRoutine(Claim());
    }

    /// <summary>Claims the rewards, or dismisses a boss that was not defeated. Both use the same request.</summary>
    private IEnumerator Claim()
    {
        var claim = ThriftServer.Instance.SendWithErrors(new RBClaimRequest(Shown.Id));
        yield return claim.Blocking($"{(Shown.GetState() == RaidBoss.State.Victory ? RAID_BOSS_REWARDS_CLAIMING : RAID_BOSS_REWARDS_DISMISSING)}");
        if (claim.Error is { } error)
            ErrorPopup.ShowAlertOne(RaidBossErrors.ErrorTitleForResponseErrorReason(error.ErrorReason), RaidBossErrors.ErrorDetailsForResponseErrorReason(error.ErrorReason), $"{LocalizedButtonStrings.OK_UPPERCASE}", static _ => SceneManager.Instance.PopScene());
        else SceneManager.Instance.PopScene();
    }
}
