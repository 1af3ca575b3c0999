/*
 * Tracks the effects attached to a gem's view, so that they can follow it on the screen, take its
 * colour, be found or ended by tag, and pass to another view. Effects may be destroyed while they
 * are listed, so entries are checked for life before their objects are used. Detaching only takes
 * an effect off the list, while DestroyVFX also releases it, which ResetForPool relies on.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

public sealed partial class GemRenderer
{
    /// <summary>The squared change of position or scale from which effects follow their view.</summary>
    private const float Still = 0.0001f;

    private readonly List<Transform> _attachedVFX = [];
    /// <summary>
    /// Scratch list of ForEachEffectPicture, empty between calls. The callback must not start
    /// another such pass, since both would share it.
    /// </summary>
    private readonly List<Drawable> _found = [];
    private Vector3 _lastPos, _lastScale;

    /// <summary>
    /// Includes dead effects that are still listed, and inactive ones; LiveVFXCount leaves both
    /// out.
    /// </summary>
    public int VFXCount => _attachedVFX.Count;

    public void AttachVFX(Transform effect)
    {
        if (!_attachedVFX.Contains(effect)) _attachedVFX.Add(effect);
    }

    public void DetachVFX(Transform effect) => _attachedVFX.Remove(effect);

    /// <summary>Detaches and returns all effects, for the view that replaces this one.</summary>
    public List<Transform> MoveVFX()
    {
        // The caller gets a list of its own, since the field is emptied and used again.
        var moved = new List<Transform>(_attachedVFX);
        _attachedVFX.Clear();
        return moved;
    }

    public void ClearVFX() => _attachedVFX.Clear();

    /// <summary>Returns the last attached effect with the tag, or null.</summary>
    public SceneObject? FindVFX(string tag)
    {
        // Going backwards finds the newest effect first, and lets RemoveAt shift only entries that
        // were already visited.
        for (var i = _attachedVFX.Count - 1; i >= 0; i--)
        {
            if (!_attachedVFX[i].IsAlive()) _attachedVFX.RemoveAt(i);
            else if (HasTag(_attachedVFX[i], tag)) return _attachedVFX[i].Object;
        }
        return null;
    }

    /// <summary>Ends effects, except for that of the gem's status.</summary>
    /// <param name="tag">Empty for effects of every tag.</param>
    public void KillVFX(string tag)
    {
        // A status that was removed protects nothing, so its effect ends with the others.
        var status = Gem?.Status is { Removed: false } own ? own.Vfx : null;
        for (var i = _attachedVFX.Count - 1; i >= 0; i--)
        {
            // An effect may end others while it ends.
            if (i >= _attachedVFX.Count) continue;
            var effect = _attachedVFX[i];
            // The message only asks the effect to end. This loop doesn't take it off the list, so
            // it still follows the view while it fades or plays out.
            if (!effect.IsAlive()) _attachedVFX.RemoveAt(i);
            else if ((tag == "" || HasTag(effect, tag)) && effect.Object != status) effect.Object.SendDown("Kill");
        }
    }

    public void DetachVFXWithTag(string tag)
    {
        if (tag == "") return;
        for (var i = _attachedVFX.Count - 1; i >= 0; i--)
            if (_attachedVFX[i].IsAlive() && HasTag(_attachedVFX[i], tag)) _attachedVFX.RemoveAt(i);
    }

    /// <summary>Sets the duration of the gem's flight in the state machines of all effects.</summary>
    public void SetDurationInAttachedVFX(float duration)
    {
        foreach (var effect in _attachedVFX)
            if (effect.IsAlive() && effect.Get<Machine>()?.Variables.Find<float>("duration") is { } variable) variable.Value = duration;
    }

    public void DestroyVFX()
    {
        for (var i = _attachedVFX.Count - 1; i >= 0; i--)
        {
            // Releasing an effect may shorten the list, so the index is checked again before each
            // access.
            if (i >= _attachedVFX.Count || _attachedVFX[i].Live() is not { } effect) continue;
            effect.Object.Active = false;
            PoolableObject.Release(effect.Object);
        }
        _attachedVFX.Clear();
    }

    /// <summary>Aligns the effects with the view on the screen, each at its own depth.</summary>
    public void PositionVFX()
    {
        if (_attachedVFX.Count == 0 || RenderCamera.Live() is not { } camera) return;
        var (place, scale) = (Transform.Position, Transform.WorldScale);
        // Compares with the last applied place, not with the last frame, so slow movements add up
        // until they pass the threshold of 0.01 units.
        if (Vector3.DistanceSquared(_lastPos, place) <= Still && Vector3.DistanceSquared(_lastScale, scale) <= Still) return;
        (_lastPos, _lastScale) = (place, scale);
        var localPosition = camera.Transform.ToLocal(place);
        for (var i = _attachedVFX.Count - 1; i >= 0; i--)
        {
            var effect = _attachedVFX[i];
            if (!effect.IsAlive())
            {
                _attachedVFX.RemoveAt(i);
                continue;
            }
            var depth = camera.Transform.ToLocal(effect.Position).Z;
            // Points with equal X/Z and Y/Z in camera space cover each other on the screen. With
            // the view at (2, 1, 10), an effect at depth 5 goes to (1, 0.5, 5).
            effect.Position = camera.Transform.ToWorld(new(localPosition.X * depth / localPosition.Z, localPosition.Y * depth / localPosition.Z, depth));
        }
    }

    public int LiveVFXCount()
    {
        var count = 0;
        foreach (var effect in _attachedVFX)
            if (effect.IsAlive() && effect.Object.ActiveInTree) count++;
        return count;
    }

    private bool HasTag(Transform effect, string tag)
    {
        if (tag == "") return false;
        foreach (var component in effect.Object.Components)
            if (component is GemVFX found && component.IsAlive() && found.VfxType == tag) return true;
        return false;
    }

    private void ForEachEffectPicture(Action<Drawable, Color> change, Color color)
    {
        foreach (var effect in _attachedVFX)
        {
            if (!effect.IsAlive()) continue;
            _found.Clear();
            // Inactive pictures are included, so that they have the right colour when they are
            // shown later.
            effect.Object.CollectBelow(_found, inactiveToo: true);
            foreach (var drawable in _found)
                if (drawable is Image or Label) change(drawable, color);
        }
        _found.Clear();
    }
}
