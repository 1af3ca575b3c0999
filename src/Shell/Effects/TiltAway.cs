using Vantorial.Engine;

namespace QV;

/// <summary>Tilts the items of a row like a fan of cards: the farther from the middle, the more.</summary>
public sealed class TiltAway : Component, ILayoutSelfController
{
    /// <summary>The distance from the row's origin at which an item is rotated by 180 degrees.</summary>
    [Set] public float DistanceForHalfRotation { get; set; } = 1000;

    /// <summary>How far items move down while they rotate. Negative values move them up.</summary>
    [Set] public float SinkFactor { get; set; } = -100;

    public void Arrange(Axis axis)
    {
        if (DistanceForHalfRotation == 0 || Object.GetAbove<HorizontalGroup>() is not { } row) return;
        var x = row.Transform.ToLocal(Transform.Position).X;
        var degrees = x * -180 / DistanceForHalfRotation;
        if (axis == Axis.Horizontal) Transform.Turn = degrees;
        else Transform.LocalPosition = Transform.LocalPosition with { Y = -SinkFactor * (1 - MathF.Cos(float.DegreesToRadians(degrees))) };
    }
}
