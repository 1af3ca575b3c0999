namespace Vantorial.Engine;

/// <summary>Blurs objects that are out of focus. Add it to the object of a camera.</summary>
public sealed class DepthOfField : Component
{
    /// <summary>The distance from the camera that is in focus, in units.</summary>
    [Set] public float FocalDistance { get; set; } = 100;

    /// <summary>The depth of the range that is completely sharp.</summary>
    [Set] public float FocalSize { get; set; } = 20;

    /// <summary>The distance from sharp to fully blurred, in units.</summary>
    [Set] public float Smoothness { get; set; } = 200;

    /// <summary>The maximum blur radius in canvas units.</summary>
    [Set] public float Spread { get; set; } = 3;

    /// <summary>Returns the blur radius at that distance, in canvas units.</summary>
    public float SpreadAt(float distance)
    {
        var outside = MathF.Abs(distance - FocalDistance) - FocalSize / 2;
        return Spread * Math.Clamp(outside / MathF.Max(Smoothness, 1e-3f), 0, 1);
    }
}
