using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The view of one gem, with the effects that follow it.</summary>
public sealed partial class GemRenderer : PoolableObject
{
    private readonly List<Transform> _attachedVFX = [];

    public BoardGem? Gem { get; set; }

    public void AttachVFX(Transform effect)
    {
        if (!_attachedVFX.Contains(effect)) _attachedVFX.Add(effect);
    }

    public void DetachVFX(Transform effect) => _attachedVFX.Remove(effect);

    /// <summary>The effect with that tag that was attached last, or null.</summary>
    public SceneObject? FindVFX(string tag)
    {
        for (var i = _attachedVFX.Count - 1; i >= 0; i--)
        {
            if (!_attachedVFX[i].IsAlive()) _attachedVFX.RemoveAt(i);
            else if (_attachedVFX[i].Get<GemVFX>() is { VfxType: { Length: > 0 } type } && type == tag) return _attachedVFX[i].Object;
        }
        return null;
    }
}
