using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Blocks player input on levels while something runs that must not be disturbed. Only the topmost visible level
/// counts: a waiting screen doesn't block the popup above it.
/// </summary>
public sealed class BlockableEventSystem : Singleton<BlockableEventSystem>, ILateUpdate
{
    private const float RestSeconds = 0.8f, LongestWait = 2;

    /// <summary>How far from each other two taps at the same place can be, in drag thresholds.</summary>
    private const float SamePlace = 16;

    private readonly HashSet<InputBlocker>[] _blockers = [.. Enum.GetValues<InputBlockerType>().Select(_ => new HashSet<InputBlocker>())];
    private bool _updateInputsEnabled;
    private Routine? _tapping;
    private Vector2 _ignoredPlace;

    /// <summary>The state at the end of the last frame.</summary>
    public bool InputsEnabled { get; private set; } = true;

    /// <summary>Whether the level has a blocker at this moment.</summary>
    public bool IsBlocked(InputBlockerType type) => Of(type).Count > 0;

    public InputBlocker AppInputBlocker() => Add(InputBlockerType.App);
    public InputBlocker SceneInputBlocker() => Add(InputBlockerType.Scene);
    public InputBlocker ModalInputBlocker() => Add(InputBlockerType.Modal);
    public InputBlocker PopupInputBlocker() => Add(InputBlockerType.Popup);

    // Blocks the application level and releases it after the given seconds of real time.
    public void AutoReleaseAppInputBlockerAfterDelay(float delay) => AddFor(InputBlockerType.App, delay);
    public void AutoReleaseSceneInputBlockerAfterDelay(float delay) => AddFor(InputBlockerType.Scene, delay);
    public void AutoReleaseModalInputBlockerAfterDelay(float delay) => AddFor(InputBlockerType.Modal, delay);
    public void AutoReleasePopupInputBlockerAfterDelay(float delay) => AddFor(InputBlockerType.Popup, delay);

    /// <summary>Ignores taps at the place of the last one until the player has stopped tapping, since something else is for sale there now.</summary>
    public void IgnoreTapping()
    {
        _ignoredPlace = World.Pointer.PressPosition;
        _tapping?.Stop();
        _tapping = StartRoutine(UntilRest());
    }

    public bool Ignores(PointerEvent data) =>
        _tapping is { Ended: false } && Vector2.Distance(data.PressPosition, _ignoredPlace) <= SamePlace * World.Pointer.DragThreshold;

    /// <summary>Ends when no finger has touched the screen for a moment. One that holds the device delays it only so long.</summary>
    public IEnumerator UntilRest()
    {
        var (rests, latest) = (Clock.RealTime, Clock.RealTime + LongestWait);
        while (Clock.RealTime < Math.Min(rests + RestSeconds, latest))
        {
            yield return null;
            if (World.Pointer.Touches.Count > 0) rests = Clock.RealTime;
        }
    }

    public void ClearInputBlocker(InputBlocker? blocker) =>
        _updateInputsEnabled |= blocker is not null && Of(blocker.InputBlockerType).Remove(blocker);

    /// <summary>For closing a whole level. Releasing one of its blockers afterwards is a no-op.</summary>
    public void ClearAllInputBlockersForType(InputBlockerType type)
    {
        _updateInputsEnabled |= Of(type).Count > 0;
        Of(type).Clear();
    }

    public void ClearAllBlockers()
    {
        foreach (var level in _blockers) level.Clear();
        _updateInputsEnabled = true;
    }

    public void UpdateEventSystemState() => _updateInputsEnabled = true;

    /// <summary>Treats every movement as a drag, while a finger is on the gem board.</summary>
    public static void SetZeroDragThreshold() => World.Current.Pointer.DragThreshold = 0;

    public static void RestoreDefaultDragThreshold() =>
        World.Current.Pointer.ResetDragThreshold();

    public void LateUpdate()
    {
        if (!_updateInputsEnabled) return;
        _updateInputsEnabled = false;
        World.Pointer.Enabled = InputsEnabled = Decide();
    }

    private bool Decide()
    {
        if (Of(InputBlockerType.App).Count > 0) return false;
        var (popups, modals) = (PopupManager.Instance, ModalManager.Instance);
        if (popups.PopupController is not null || popups.PopupQueueCount > 0) return Of(InputBlockerType.Popup).Count == 0;
        if (modals.ModalController is not null || modals.ModalStackCount > 0) return Of(InputBlockerType.Modal).Count == 0;
        return Of(InputBlockerType.Scene).Count == 0;
    }

    private HashSet<InputBlocker> Of(InputBlockerType type) => _blockers[(int)type];

    private InputBlocker Add(InputBlockerType type, float delay = 0)
    {
        var blocker = new InputBlocker(this, type, delay);
        Of(type).Add(blocker);
        _updateInputsEnabled = true;
        return blocker;
    }

    private void AddFor(InputBlockerType type, float delay) => StartRoutine(Release(Add(type, delay)));

    private static IEnumerator Release(InputBlocker blocker)
    {
        using (blocker)
            while (!blocker.HasElapsedDelay) yield return null;
    }
}
