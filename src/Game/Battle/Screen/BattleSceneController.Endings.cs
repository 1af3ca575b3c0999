using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles the end of a battle on the screen: results, the offer to continue, and navigation.</summary>
public sealed partial class BattleSceneController
{
    private static SceneModel? ScreenBelow => SceneManager.Instance.PeekPreviousScene()?.Model;

    public void ClearModals() => ModalManager.Instance.ClearAllDismissibleModals();

    public void ShowVictory(MissionSuccessSceneModel? results)
    {
        Model.RemoveFromStack = true;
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
                SceneManager.Instance.PushScene(results!);
                Analytics.Instance.BattleMissionSuccess(Model, Battle.Battle);
                Analytics.Instance.BattleMissionRewards(Model);
                break;
        }
    }

    public void ShowDefeat()
    {
        // In battles for a score, the second clock covers the first one.
        foreach (var clock in new[] { MoveClock, HsmMoveClock })
        {
            clock.Defeat = true;
            clock.ForceUpdate();
        }
    }

    public IEnumerator LeaveAfterDefeat(ThriftServer.BaseResponse? report)
    {
        Model.RemoveFromStack = true;
        switch (GameMode)
        {
            case MissionParentType.GuildWar:
                Analytics.Instance.GuildWarBattleFailure(isQuit: false, Model, Battle.Battle);
                ShowGuildWarPopup(wonMatch: false);
                yield break;
            case MissionParentType.Practice:
                ShowPracticeBattlePopup(wonMatch: false);
                yield break;
            case MissionParentType.RaidBoss:
                Analytics.Instance.RaidBossBattleFailure(Boss);
                break;
        }
        if (report is not null) yield return report.Blocking();
        Analytics.Instance.BattleMissionFailure(Model, Battle.Battle);
        if (Model.RaidBoss?.ConfigRaidBoss is { IsHighScoreMode: true }) SceneManager.Instance.PushScene(RaidBossRewards());
        else SceneManager.Instance.PopScene();
    }

    public IEnumerator PollSocialDataAndLeave()
    {
        yield return ThriftServer.Instance.Send(new PollSocialDataRequest { SocialPollTags = ProfileManager.Player?.SocialPollTags }).Blocking();
        SceneManager.Instance.PopScene();
    }

    // --- Leaving from the pause menu

    public void OnQuitButtonPressed()
    {
        Battle.BattleView.Live()?.TouchUpAllStoredIcons();
        if (GameMode == MissionParentType.GuildWar) Analytics.Instance.GuildWarBattleFailure(isQuit: true, Model, Battle.Battle);
        var report = Battle.Reports.ReportDefeat();
        Stop();
        StartRoutine(Quit(report));
    }

    private IEnumerator Quit(ThriftServer.BaseResponse? report)
    {
        if (GameMode == MissionParentType.GuildWar) yield return GuildWarDefeatWait();
        else if (report is not null) yield return report.Blocking();
        Leave();
    }

    /// <summary>Reports and endings that are still running would leave the battle a second time.</summary>
    private void Stop()
    {
        Battle.StateMachine.Send("quit");
        Battle.StopRoutines();
    }

    private void Leave()
    {
        Stop();
        ClearModals();
        NavigationUtil.Leave(Model);
    }

    /// <summary>Also removes the given screen from below the battle, since its content is out of date.</summary>
    private static void LeaveScreenBelow(Scene scene)
    {
        if (ScreenBelow is { } below && below.Scene == scene) below.RemoveFromStack = true;
    }

    // --- Continuing

    public IEnumerator OfferContinue()
    {
        var tracker = Model.ContinueTracker!;
        if (Battle.BattleTeamView.Live() is { } team) yield return team.ShowDefeat();
        // The player may just have opened the pause menu.
        yield return Wait.While(static () => ModalManager.Instance.ModalIsActive);
        // The player may have quit meanwhile.
        if (Battle.ActiveStateName != BattlePhase.LoseWait) yield break;
        var offer = InvestedContinueModel.CreateModel(Battle.Battle.MissionInstanceId, tracker.ContinueCount,
            Model.MissionProvider!.FirstVictoryRewards, tracker.CollectedRewards);
        tracker.BeginContinue(offer);
        var closed = ModalManager.Instance.PushModal(offer);
        var music = AudioManager.Instance.CurrentMusicAssetId;
        PlayEndMusic(wonMatch: false);
        yield return closed;
        offer.DidComplete = true;
        if (offer.PlayerWillContinue && music != "") AudioManager.Instance.PlayAudio(AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), music);
    }

    /// <summary>
    /// Plays the short music of the ending, and then the calm loop that was composed to continue it in the same key. The music of the
    /// menu or of the battle doesn't fit there.
    /// </summary>
    private static void PlayEndMusic(bool wonMatch)
    {
        var (fade, settings) = (AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), ConfigManager.Data.Settings);
        AudioManager.Instance.PlayAudioList([fade, fade],
            wonMatch ? [settings.BattleWinMusicId, MusicTrack.VictoryLoop] : [settings.BattleLoseMusicId, MusicTrack.DefeatLoop]);
    }

    // --- When the battle could not be started

    private void ShowStartError()
    {
        if (StartError is not { } error)
        {
            ErrorPopup.ShowAlertOne($"{LocalizedButtonStrings.ERROR}", null, OkText, _ => SceneManager.Instance.PopScene());
            return;
        }
        switch (GameMode)
        {
            case MissionParentType.RaidBoss: HandleRaidBossResponseError(error); break;
            case MissionParentType.GuildWar: HandleGuildWarResponseError(error, null); break;
            default: HandlePracticeBattleResponseError(error, null); break;
        }
    }

    private static string OkText => $"{LocalizedButtonStrings.OK_UPPERCASE}";
}
