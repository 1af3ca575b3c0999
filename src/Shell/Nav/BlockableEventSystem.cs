using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Keeps the player's fingers off while something happens that must not be disturbed. The topmost level that shows
/// anything decides alone: a screen that waits does not stop anybody from answering the popup above it.
/// </summary>
public sealed class BlockableEventSystem : Singleton<BlockableEventSystem>, ILateUpdate
{
    private readonly HashSet<InputBlocker>[] _blockers = [.. Enum.GetValues<InputBlockerType>().Select(_ => new HashSet<InputBlocker>())];
    private bool _updateInputsEnabled;

    /// <summary>What the last frame ended with.</summary>
    public bool InputsEnabled { get; private set; } = true;

    /// <summary>Whether anybody holds that level, now.</summary>
    public bool IsBlocked(InputBlockerType type) => Of(type).Count > 0;

    public InputBlocker AppInputBlocker() => Add(InputBlockerType.App);
    public InputBlocker SceneInputBlocker() => Add(InputBlockerType.Scene);
    public InputBlocker ModalInputBlocker() => Add(InputBlockerType.Modal);
    public InputBlocker PopupInputBlocker() => Add(InputBlockerType.Popup);

    // Released after so many seconds of real time.
    public void AutoReleaseAppInputBlockerAfterDelay(float delay) => AddFor(InputBlockerType.App, delay);
    public void AutoReleaseSceneInputBlockerAfterDelay(float delay) => AddFor(InputBlockerType.Scene, delay);
    public void AutoReleaseModalInputBlockerAfterDelay(float delay) => AddFor(InputBlockerType.Modal, delay);
    public void AutoReleasePopupInputBlockerAfterDelay(float delay) => AddFor(InputBlockerType.Popup, delay);

    public void ClearInputBlocker(InputBlocker? blocker) =>
        _updateInputsEnabled |= blocker is not null && Of(blocker.InputBlockerType).Remove(blocker);

    /// <summary>For a level that is torn down as a whole. Who still holds one of its blockers may give it back in vain.</summary>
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

    /// <summary>Every movement is a drag at once: for the gem board, while a finger is on it.</summary>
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
