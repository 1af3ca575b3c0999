using System.Collections;
using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows the rewards and participants of a raid boss. When the fight is over, the player claims the rewards here.</summary>
public sealed class RaidBossRewardsController : SceneController<RaidBossRewardsModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_REWARDS_CLAIMING = LocalizedString.Create("RAID_BOSS_REWARDS_CLAIMING", "Claiming..."),
        RAID_BOSS_REWARDS_DISMISSING = LocalizedString.Create("RAID_BOSS_REWARDS_DISMISSING", "Dismissing...");

    private RaidBoss.State _previousState;

    /// <summary>How the fight has ended. Hidden while it goes on.</summary>
    [Set] public required RaidBossFinish Finish { get; init; }

    [Set] public required SceneObject List { get; init; }
    [Set] public required ScrollView Viewport { get; init; }

    /// <summary>The leaderboard of a boss in high-score mode.</summary>
    [Set] public required TemplateAssetView Standing { get; init; }

    /// <summary>The header of the players' rows. Objectives are inserted before it.</summary>
    [Set] public required SceneObject PlayersHeader { get; init; }

    /// <summary>Visible while nobody has fought.</summary>
    [Set] public required SceneObject NobodyText { get; init; }

    /// <summary>For objectives without a template of their own.</summary>
    [Set] public required string ObjectiveTemplate { get; init; }
    [Set] public required string ParticipantTemplate { get; init; }

    [Set] public required DarkenButton ClaimButton { get; init; }

    /// <summary>Takes the place of <see cref="ClaimButton"/> if there are no rewards.</summary>
    [Set] public required DarkenButton DismissButton { get; init; }

    [Set] public required DarkenButton ContinueButton { get; init; }

    /// <summary>Announces a new record.</summary>
    [Set] public required SceneObject AllTimeBestPanel { get; init; }
    [Set] public required DarkenButton AllTimeBestContinueButton { get; init; }
    [Set] public required Label AllTimeBestScoreText { get; init; }

    /// <summary>If there is a leaderboard for guilds, the currency in which it counts.</summary>
    [Set] public required AsyncImage AllTimeBestImage { get; init; }

    private RaidBossObservable Observed => Model.RaidBossObservable;
    private RaidBoss Shown => Observed.RaidBoss;
    private bool IsScored => Shown.ConfigRaidBoss is { IsHighScoreMode: true };
    private RaidBossHsmData? Scores => IsScored ? RaidBossHsmData.Of(Shown, Model) : null;

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return RaidBossRequests.SpawnSamples();
        callback(new RaidBossRewardsModel { RaidBossObservable = new(ProfileManager.Player.RaidBosses![0]) });
    }

    public override IEnumerator SetupAssetDependencies()
    {
        RaidBossParticipantView.PrefetchAssets(Shown, AssetLoader);
        var config = Shown.ConfigRaidBoss!;
        TemplateUtilities.PrefetchAssets(AssetLoader, [new(TemplateSymbolType.Prefab, config.BattleAssetId), .. config.BattleTemplatePrefetch ?? []]);
        foreach (var (objective, _) in ShownObjectives())
        {
            TemplateUtilities.PrefetchAssets(AssetLoader, objective.HeaderTemplatePrefetch ?? []);
            if (objective.HeaderAssetId is { Length: > 0 } own) TemplateUtilities.PrefetchAssets(AssetLoader, [new(TemplateSymbolType.Prefab, own)]);
        }
        // The list doesn't know who has fought.
        if (!Observed.NeedsRefresh && Observed.Participants.Count > 0) yield break;
        var details = ThriftServer.Instance.SendWithErrors(new RBDetailsRequest(Shown.Id) { Revision = Shown.Revision });
        yield return details;
        Observed.RaidBossDidChange(details.Payload?.RaidBoss, details.Payload?.Participants, sourceId: null, playersToRally: null);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        foreach (var button in new[] { ClaimButton, DismissButton }) button.Setup(_ => StartRoutine(Claim()));
        ContinueButton.Setup(static _ => SceneManager.Instance.PopScene());
        AllTimeBestContinueButton.Setup(_ =>
        {
            AllTimeBestPanel.Active = false;
            ShowBoss();
        });
        ShowRecord();
        ShowStanding();
        ShowBoss();
        Observed.Changed += OnBossChanged;
        yield return null;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        Observed.Changed -= OnBossChanged;
        yield break;
    }

    public override void BackButtonCallback()
    {
        if (Shown.IsOngoing || IsScored) SceneManager.Instance.PopScene();
        else StartRoutine(Claim());
    }

    private void OnBossChanged(RaidBossObservable observable, List<Profile.SocialBasicInfo> rallied)
    {
        if (Shown.GetState() == _previousState) return;
        ShowBoss();
        StartRoutine(ChromeManager.Instance.LoadBackgroundLayout(Model.BackgroundLayout));
    }

    private void ShowBoss()
    {
        _previousState = Shown.GetState();
        NavigationBar.SetupNavigationItems(Shown.IsOngoing && !IsScored ? static _ => SceneManager.Instance.PopScene() : null, Model.Title,
            $"{Shown.Display}, {MissionTexts.LEVEL_FORMAT.Format(Shown.Level + 1)}");
        var scores = Scores;
        Finish.Show(Observed, scores);

        foreach (var row in List.Children.ToArray())
            if (row.Get<RaidBossObjectiveView>() is not null) row.Destroy();
        foreach (var (objective, rewards) in ShownObjectives())
        {
            var view = objective.HeaderAssetId is { Length: > 0 } own ? AssetLoader.NeedAsset<ObjectTemplate>(own).Make(List) : List.Make(ObjectiveTemplate);
            view.SiblingIndex = PlayersHeader.SiblingIndex;
            view.Need<RaidBossObjectiveView>().Setup(objective, rewards, Observed, scores, AssetLoader);
            // The view of a high score can contain values of the battle, as the display in the battle does.
            if (objective.Type == RaidBossObjectiveType.HighScore)
                view.GetBelow<RaidBossInstanceView>()?.Setup(Shown, AssetLoader, Shown.ConfigRaidBoss!.BattleTemplateIds);
        }
        RaidBossParticipantView.ShowRows(List, ParticipantTemplate, Observed, AssetLoader);
        NobodyText.Active = !Observed.Participants.Exists(static player => player.Battles > 0);

        (ClaimButton.Object.Active, DismissButton.Object.Active) = (Shown.GetState() == RaidBoss.State.Victory, Shown.IsLost);
        ContinueButton.Object.Active = Shown.IsOngoing && IsScored && !AllTimeBestPanel.Active;
        Viewport.Rect.OffsetMin = new(0, Shown.IsOngoing && !IsScored ? 0 : ClaimButton.Rect.Height + 18);
        Viewport.Rect.OffsetMax = new(0, Finish.Object.Active ? 0 : -8);
    }

    /// <summary>Returns the objectives that have visible rewards.</summary>
    private IEnumerable<(RaidBossObjective Objective, List<RaidBossReward> Rewards)> ShownObjectives()
    {
        var (data, config) = (ConfigManager.Data, Shown.ConfigRaidBoss!);
        return config.ObjectiveIds.Zip(config.RewardIds)
            .Select(pair => (data.RaidBossObjectives[pair.First], Rewards: data.RaidBossRewards[pair.Second].FindAll(reward => !reward.HideInUi
                && data.Currencies.GetValueOrDefault(reward.RewardItemId) is not { HideInUi: true })))
            .Where(static it => it.Rewards.Count > 0).OrderBy(static it => it.Item1.DisplayOrder);
    }

    private void ShowRecord()
    {
        var scores = Scores;
        var isRecord = scores is { IsNewRecord: true, UseNoScore: false };
        // Neither a later look at the rewards nor those of another boss take back the record.
        if (scores is { UseNoScore: false }) World.Service<HighScoreNews>().NewHighScore = isRecord;
        AllTimeBestPanel.Active = isRecord && Model.ShowAllTimeBest;
        if (!AllTimeBestPanel.Active) return;
        Model.ShowAllTimeBest = false;
        AllTimeBestScoreText.Text = Util.Format("{0:N0}", scores!.AllTimeBest);
        if (Shown.ConfigRaidBoss!.NotAllTimeGuildLeaderboard() is not { } leaderboard) return;
        var points = ConfigManager.Data.Currencies[leaderboard.PointCurrencyId];
        AllTimeBestImage.Setup(points.LargeAsset ?? points.Asset);
    }

    /// <summary>Shows the player's place among all who fight this boss for a score.</summary>
    private void ShowStanding()
    {
        var leaderboard = IsScored ? Shown.RaidBossActivity?.HsmLeaderboardId : null;
        Standing.Object.Active = !string.IsNullOrEmpty(leaderboard);
        if (Standing.Object.Active) Standing.Setup(AssetLoader, [leaderboard!]);
    }

    // --- Claiming

    /// <summary>Claims the rewards, or dismisses a boss that was not defeated. Both use the same request.</summary>
    private IEnumerator Claim()
    {
        var isVictory = Shown.GetState() == RaidBoss.State.Victory;
        var claims = Shown.RequestClaims();
        foreach (var response in claims) yield return response.Blocking($"{(isVictory ? RAID_BOSS_REWARDS_CLAIMING : RAID_BOSS_REWARDS_DISMISSING)}");
        var failed = claims.FindAll(static claim => claim.Payload is null);
        if (failed.Count == 0) Leave();
        else RaidBossErrors.Show(failed[0].Error, Leave);
    }

    /// <summary>Returns to the details if the series continues, or else to the screen below them.</summary>
    private void Leave()
    {
        if (SceneManager.Instance.PeekTopScene(Scene.RaidBossDetails, isViewable: false)?.Model is RaidBossDetailsModel details)
        {
            var latest = details.RaidBossInstance.Latest;
            if (latest.IsMultiBossMember) details.RaidBossInstance.RaidBossNeedsRefresh(null);
            var continues = latest.GetState() != RaidBoss.State.Escaped && latest.MultiBossParent?.Remaining.Any() == true;
            details.RemoveFromStack = !continues;
        }
        SceneManager.Instance.PopScene();
    }
}
