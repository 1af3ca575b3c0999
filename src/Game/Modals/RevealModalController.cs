using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A modal that presents something step by step. A tap anywhere continues, and closes it after the last step.</summary>
public abstract class RevealModalController<T> : ModalController<T> where T : SceneModel
{
    /// <summary>How long something stays that a tap has shown before its time.</summary>
    protected const float PAUSE_DURATION = 0.3f;

    private InputBlocker? _inputBlocker;
    private Routine? _revealRoutine;
    private bool _dismissing;

    [Set] public required DarkenButton TapHandler { get; init; }

    /// <summary>Taps are ignored before.</summary>
    protected bool SetupDone { get; set; }

    /// <summary>Goes on to the next step.</summary>
    protected abstract void Continue();

    public void OnTapHandlerTapped()
    {
        if (SetupDone && !_dismissing) Continue();
    }

    public override void OnScrimPressedCallback() => OnTapHandlerTapped();
    public override void EnterKeyCallback() => OnTapHandlerTapped();

    public override void BackButtonCallback()
    {
        if (SetupDone && !_dismissing) CloseNow();
    }

    public override IEnumerator ControllerWillDisappear()
    {
        _revealRoutine?.Stop();
        yield break;
    }

    protected void StartReveal(IEnumerator steps) => _revealRoutine = StartRoutine(steps);

    /// <returns>Whether a reveal was running.</returns>
    protected bool CutReveal()
    {
        if (_revealRoutine is not { Ended: false } running) return false;
        running.Stop();
        return true;
    }

    /// <summary>Closes the modal, whatever is still to come.</summary>
    protected void CloseNow()
    {
        _dismissing = true;
        base.OnScrimPressedCallback();
    }

    protected void CloseAfter(float seconds)
    {
        _dismissing = true;
        Model.Dismissible = true;
        _inputBlocker = BlockableEventSystem.Instance.ModalInputBlocker();
        StartRoutine(WaitThenDismiss(seconds));
    }

    protected override void OnDestroyed()
    {
        _inputBlocker?.Dispose();
        base.OnDestroyed();
    }

    private IEnumerator WaitThenDismiss(float delay)
    {
        yield return Wait.Seconds(delay);
        _inputBlocker?.Dispose();
        ModalManager.Instance.PopModal();
    }
}
