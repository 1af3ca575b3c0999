namespace Vantorial.Engine;

public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>The largest size that fits into the parent.</summary>
    FitInParent,

    /// <summary>The smallest size that covers the parent.</summary>
    EnvelopeParent,
}
