namespace Vantorial.Engine;

/// <summary>On a camera's object: what is not in its focus is blurred, the more the farther away.</summary>
public sealed class DepthOfField : Component
{
    /// <summary>Distance from the camera at which things are sharp, in units.</summary>
    [Set] public float FocalDistance { get; set; } = 100;

    /// <summary>Depth of the room around it in which everything is sharp.</summary>
    [Set] public float FocalSize { get; set; } = 20;

    /// <summary>Units from sharp to fully blurred.</summary>
    [Set] public float Smoothness { get; set; } = 200;

    /// <summary>The strongest blur, in canvas units.</summary>
    [Set] public float Spread { get; set; } = 3;

    /// <summary>In canvas units.</summary>
    public float SpreadAt(float distance)
    {
        var outside = MathF.Abs(distance - FocalDistance) - FocalSize / 2;
        return Spread * Math.Clamp(outside / MathF.Max(Smoothness, 1e-3f), 0, 1);
    }
}
