using System.Collections;
using QV.Config;
using QV.Protocol;
using QV.Protocol.POW;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles the end of a battle on the screen: results, the offer to continue, and navigation.</summary>
public sealed partial class BattleSceneController
{
    private static SceneModel? ScreenBelow => SceneManager.Instance.PeekPreviousScene()?.Model;

    public void ClearModals() => ModalManager.Instance.ClearAllDismissibleModals();

    public IEnumerator ShowVictory()
    {
        Model!.RemoveFromStack = true;
        switch (GameMode)
        {
            case MissionParentType.GuildWar:
                LeaveScreenBelow(Scene.GuildWarEnemyDetails);
                ShowGuildWarPopup(wonMatch: true);
                Analytics.Instance.GuildWarBattleSuccess(Model, Battle.Battle);
                break;
            case MissionParentType.Practice:
                Battle.Battle.CurrentWaveIdx = Battle.Battle.Waves.Count;
                ShowPracticeBattlePopup(wonMatch: true);
                break;
            default:
                var provider = Model.MissionProvider!;
                var results = new MissionSuccessSceneModel(provider.MissionInstanceId, Mission.MissionId, Model.Helper, Battle.Battle.MoveCount, Battle.Battle.Pow);
                results.AddFirstVictoryRewards(provider.FirstVictoryRewards);
                results.AddDroppedRewards(provider.GetMissionWaves());
                SceneManager.Instance.PushScene(results);
                Analytics.Instance.BattleMissionSuccess(Model, Battle.Battle);
                Analytics.Instance.BattleMissionRewards(Model);
                break;
        }
        yield break;
    }

    /// <summary>Handles a defeat, depending on the mode.</summary>
    public IEnumerator OfferContinue()
    {
        MoveClock.Defeat = true;
        MoveClock.ForceUpdate();
        return GameMode switch
        {
            MissionParentType.RaidBoss => LoseRaid(),
            MissionParentType.GuildWar => LoseGuildWar(),
            MissionParentType.Practice => LosePractice(),
            _ => OfferInvestedContinue(),
        };
    }

    public IEnumerator LeaveAfterDefeat()
    {
        Model!.RemoveFromStack = true;
        switch (GameMode)
        {
            // The results popup leaves the battle.
            case MissionParentType.GuildWar when Model.GuildWarError is null: yield break;
            case MissionParentType.Region or MissionParentType.DungeonQuest:
                yield return MissionDefeatWait(ReportDefeat(), null);
                break;
        }
        Analytics.Instance.BattleMissionFailure(Model, Battle.Battle);
        if (Model.RaidBoss?.ConfigRaidBoss is { IsHighScoreMode: true }) SceneManager.Instance.PushScene(RaidBossRewards());
        else SceneManager.Instance.PopScene();
    }

    // --- Leaving from the pause menu

    public void OnQuitButtonPressed()
    {
        Battle.BattleView.Live()?.TouchUpAllStoredIcons();
        switch (GameMode)
        {
            case MissionParentType.GuildWar:
                Analytics.Instance.GuildWarBattleFailure(isQuit: true, Model!, Battle.Battle);
                ReportGuildWarDefeat();
                StartRoutine(GuildWarDefeatWait(Leave));
                break;
            case MissionParentType.Region or MissionParentType.DungeonQuest:
                StartRoutine(MissionDefeatWait(ReportDefeat(), Leave));
                break;
            default:
                Leave();
                break;
        }
    }

    private void Leave()
    {
        Battle.StateMachine.Send("quit");
        ModalManager.Instance.ClearAllDismissibleModals();
        SceneManager.Instance.PopScene();
    }

    private ThriftServer.Response<DefeatMissionResponse> ReportDefeat() => ThriftServer.Instance.Send(new DefeatMissionRequest(Model!.MissionProvider!.MissionInstanceId));

    private static IEnumerator MissionDefeatWait(ThriftServer.Response<DefeatMissionResponse> response, Action? completion)
    {
        yield return WaitBlocked(response);
        completion?.Invoke();
    }

    /// <summary>Input is blocked meanwhile.</summary>
    private static IEnumerator WaitBlocked(IWait answer)
    {
        using var modal = BlockableEventSystem.Instance.ModalInputBlocker();
        using var scene = BlockableEventSystem.Instance.SceneInputBlocker();
        var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, "");
        try { yield return answer; }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }

    /// <summary>Also removes the given screen from below the battle, since its content is out of date.</summary>
    private static void LeaveScreenBelow(Scene scene)
    {
        if (ScreenBelow is { } below && below.Scene == scene) below.RemoveFromStack = true;
    }

    // --- Continuing

    private IEnumerator OfferInvestedContinue()
    {
        var (battle, tracker, provider) = (Battle.Battle, Model!.ContinueTracker!, Model.MissionProvider!);
        battle.POWPlayerDeath(tracker.CanWatchVideo());
        if (Battle.BattleTeamView.Live() is { } team) yield return team.ShowDefeat();
        // The player may have quit meanwhile.
        if (Battle.ActiveStateName != "LoseWait") yield break;
        var offer = InvestedContinueModel.CreateModel(battle.MissionInstanceId, tracker.ContinueCount, provider.FirstVictoryRewards, tracker.CollectedRewards);
        tracker.BeginContinue(offer);
        ModalManager.Instance.PushModal(offer);
        var music = AudioManager.Instance.CurrentMusicAssetId;
        PlayDefeatMusic(music);
        while (!tracker.Provider.DidComplete) yield return null;

        if (tracker.Provider.PlayerWillContinue)
        {
            battle.SetPowerAttackMultiplier(tracker.Provider.PowerAttackMultiplier);
            battle.POWInvestedContinue(tracker.Provider.PowContinueMethod);
            if (music != "") AudioManager.Instance.PlayAudio(AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), music);
            Battle.StateMachine.Send(battle.CurrentWave!.WaveType == MissionWaveType.Puzzle ? "adGameContinue" : "gamerInvestedContinue");
            Analytics.Instance.BattleMissionContinue(Model, battle);
        }
        else
        {
            // Keep this order, since the ledger is sent when the defeat is reported.
            battle.POWInvestedContinue(InvestedContinueMethod.Quit);
            battle.POWGameOver(false);
            Battle.StateMachine.Send("gamerInvestedContinueForfeit");
        }
        tracker.EndContinue();
    }

    private static void PlayDefeatMusic(string then)
    {
        var fade = AudioManager.PlayAudioSetting.DefaultFadeAudioSetting();
        string[] pieces = then == "" ? [ConfigManager.Data.Settings.BattleLoseMusicId] : [ConfigManager.Data.Settings.BattleLoseMusicId, then];
        AudioManager.Instance.PlayAudioList([.. pieces.Select(_ => fade)], pieces);
    }

    // --- When the battle could not be started

    private void ShowStartError()
    {
        if (StartError is not { } error) ErrorPopup.ShowAlertOne($"{LocalizedButtonStrings.ERROR}", null, OkText, _ => SceneManager.Instance.PopScene());
        else
        {
            switch (GameMode)
            {
                case MissionParentType.RaidBoss: HandleRaidBossResponseError(error); break;
                case MissionParentType.GuildWar: HandleGuildWarResponseError(error, null); break;
                default: HandlePracticeBattleResponseError(error, null); break;
            }
        }
    }

    private static string OkText => $"{LocalizedButtonStrings.OK_UPPERCASE}";
}
