using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The curtain before and after a battle, and the callouts around a wave.</summary>
public sealed partial class BattleSceneController
{
    private bool _transitionInProgress;
    private bool _introSkipComplete;
    private WaitSpinner.Request? _raidBossSpinner;

    /// <summary>The animator of the curtain, with the triggers "AnimateIn", "AnimateOut" and "RaidBossIn".</summary>
    [Set] public required Animator TransitionCover { get; init; }

    /// <summary>The background behind the cover.</summary>
    [Set] public required SceneObject TransitionCoverBackground { get; init; }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (StartError is not null || !Battle.HasBattle) yield break;
        _transitionInProgress = true;
        PlayMusic(Mission.MusicAssetId, 0, 0);
        CameraReady = false;
        TransitionCover.Object.Active = true;
        if (IntroWait is not { Ended: false }) yield return DefaultIntro();
        while (!Battle.Running || Battle.Waves.SpawnWait is { Ended: false }) yield return null;
        // The window has lost the focus while the battle was loading.
        if (!World.Screen.HasFocus) StartRoutine(Pause());
    }

    /// <summary>Closes the curtain over the battle. The chrome fades to black afterwards.</summary>
    public override IEnumerator ControllerWillDisappear()
    {
        InterruptedBattle.End();
        if (StartError is not null || !Battle.HasBattle) yield break;
        _transitionInProgress = true;
        if (Battle.GameInProgress) Analytics.Instance.BattleMissionQuit(Model, Battle.Battle);
        TransitionCover.Object.Active = true;
        var open = TransitionCover.State();
        TransitionCover.SetTrigger("AnimateOut");
        // An animator that was enabled in this frame starts in the next one.
        for (var frame = 0; frame < 3 && TransitionCover.State() == open; frame++) yield return Wait.EndOfFrame;
        yield return WaitForCurrentAnimatorClip(TransitionCover, 1);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        if (StartError is not null || !Battle.HasBattle) yield break;
        TransitionCoverBackground.Active = true;
        // Remaining effects would use assets that are about to be released.
        foreach (var part in (SceneObject[])[Battle.Object, PuzzleView, TeamView, StageView, HudView]) part.Active = false;
    }

    public void IntroSkipped() => _introSkipComplete = true;

    public IEnumerator PlayCallout(Config.Asset asset, Dictionary<string, string>? texts = null)
    {
        if (Battle.BoardRenderController.Live() is not { } board || GetFromPreloadCache<ObjectTemplate>(asset.GetAssetPath()) is not { } template) yield break;
        var instance = template.Make(board.RenderBoard.Object.Live() ?? board.Object);
        if (instance.Get<CalloutFX>() is { } callout)
        {
            callout.Configure(board.RenderBoard, [], texts);
            yield return callout.AsyncPlay();
        }
        instance.Live()?.Destroy();
    }

    /// <param name="percentage">The percentage of the clip to wait for.</param>
    private static IEnumerator WaitForCurrentAnimatorClip(Animator animator, float percentage)
    {
        yield return Wait.Seconds((animator.State()?.Clip?.Length ?? 0) * percentage);
    }

    private IEnumerator SetupIntro()
    {
        if (GameMode != Config.MissionParentType.RaidBoss) yield break;
        while (!_introSkipComplete) yield return null;
        yield return ClearRaidBossTransitionCover();
    }

    private IEnumerator ShowNames()
    {
        const float Fade = 0.25f, Stay = 1.1f;
        yield return Names.FadeTo(1, Fade, Ease.Out);
        yield return Wait.Seconds(Stay);
        Names.FadeTo(0, Fade, Ease.In);
    }

    private IEnumerator DefaultIntro()
    {
        TransitionCover.SetTrigger("AnimateIn");
        StartRoutine(ShowNames());
        yield return null;
        yield return WaitForCurrentAnimatorClip(TransitionCover, 1);
        TransitionCover.Object.Active = TransitionCoverBackground.Active = false;
        _transitionInProgress = false;
    }

    private IEnumerator ClearRaidBossTransitionCover()
    {
        const float Part = 0.9f;
        yield return null;
        ChromeManager.Instance.SpinnerDone(_raidBossSpinner);
        yield return null;
        TransitionCover.SetTrigger("RaidBossIn");
        yield return null;
        yield return WaitForCurrentAnimatorClip(TransitionCover, Part);
        yield return null;
        TransitionCoverBackground.Active = TransitionCover.Object.Active = false;
        _transitionInProgress = false;
    }

    private void CoverAll() => TransitionCoverBackground.Active = TransitionCover.Object.Active = true;
}
