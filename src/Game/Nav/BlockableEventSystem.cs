using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps the player's fingers off while something happens that must not be disturbed.</summary>
public sealed class BlockableEventSystem : Singleton<BlockableEventSystem>, ILateUpdate
{
    private int _appInputBlockers;
    private bool _updateInputsEnabled;

    /// <summary>What the last frame ended with.</summary>
    public bool InputsEnabled { get; private set; } = true;

    /// <summary>Blocks everything from the end of this frame on, for so many seconds of real time.</summary>
    public void AutoReleaseAppInputBlockerAfterDelay(float delay)
    {
        _appInputBlockers++;
        _updateInputsEnabled = true;
        StartRoutine(Release(delay));
    }

    public void LateUpdate()
    {
        if (!_updateInputsEnabled) return;
        _updateInputsEnabled = false;
        World.Pointer.Enabled = InputsEnabled = _appInputBlockers == 0;
    }

    private IEnumerator Release(float delay)
    {
        yield return Wait.Real(delay);
        _appInputBlockers--;
        _updateInputsEnabled = true;
    }
}
