using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps the player's fingers off while something happens that must not be disturbed.</summary>
public sealed class BlockableEventSystem : Singleton<BlockableEventSystem>, ILateUpdate
{
    private readonly HashSet<InputBlocker> _blockers = [];
    private bool _updateInputsEnabled;

    /// <summary>What the last frame ended with.</summary>
    public bool InputsEnabled { get; private set; } = true;

    /// <summary>Blocks everything from the end of this frame on, until it is cleared.</summary>
    public InputBlocker PopupInputBlocker()
    {
        var blocker = new InputBlocker(this);
        _updateInputsEnabled |= _blockers.Add(blocker);
        return blocker;
    }

    public void ClearInputBlocker(InputBlocker? blocker) => _updateInputsEnabled |= blocker is not null && _blockers.Remove(blocker);

    /// <summary>The same for so many seconds of real time.</summary>
    public void AutoReleaseAppInputBlockerAfterDelay(float delay) => StartRoutine(Block(delay));

    public void LateUpdate()
    {
        if (!_updateInputsEnabled) return;
        _updateInputsEnabled = false;
        World.Pointer.Enabled = InputsEnabled = _blockers.Count == 0;
    }

    private IEnumerator Block(float delay)
    {
        using var blocked = PopupInputBlocker();
        yield return Wait.Real(delay);
    }
}
