using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Carries its object along a path while a clip drives <see cref="Progress"/>.</summary>
public sealed class TravelPath : Component, IUpdate
{
    private IReadOnlyList<Vector3> _path = [];
    private float _shown = -1;

    [Set] public bool ResetOnDisable { get; set; } = true;

    /// <summary>The coordinate space of the points; the world if null.</summary>
    [Set] public Transform? RelativeTo { get; set; }

    /// <summary>From 0 to 1.</summary>
    [Set] public float Progress { get; set; }

    public void SetPath(IReadOnlyList<Vector3> newPath)
    {
        _path = newPath;
        SetProgress(Progress);
    }

    /// <summary>Negative values extrapolate before the first point.</summary>
    public void SetProgress(float t)
    {
        Progress = _shown = t;
        if (_path.Count == 0) return;
        var position = (_path.Count - 1) * t;
        var step = Math.Min(position < 0 ? 0 : (int)MathF.Floor(position), _path.Count - 1);
        var at = _path[step];
        if (step + 1 < _path.Count) at += (_path[step + 1] - at) * (position - step);
        Transform.Position = RelativeTo.Live() is { } space ? space.ToWorld(at) : at;
    }

    public void Update()
    {
        if (_shown != Progress) SetProgress(Progress);
    }

    protected override void OnDisabled()
    {
        if (ResetOnDisable) (Progress, _shown) = (0, -1);
    }
}
