using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A frame that grows and moves as it is charged.</summary>
public sealed class ChargeBGFrame : Component
{
    private float _progress;

    [Set] public Vector3 EmptyLocalPosition { get; init; }
    [Set] public Vector3 FullLocalPosition { get; init; }
    [Set] public Vector3 EmptyLocalSize { get; init; } = Vector3.One;
    [Set] public Vector3 FullLocalSize { get; init; } = Vector3.One;

    /// <summary>From 0 to 1.</summary>
    [Set]
    public float Progress
    {
        get => _progress;
        set
        {
            _progress = Math.Clamp(value, 0, 1);
            Transform.LocalPosition = Vector3.Lerp(EmptyLocalPosition, FullLocalPosition, _progress);
            Transform.LocalScale = Vector3.Lerp(EmptyLocalSize, FullLocalSize, _progress);
        }
    }
}
