namespace Vantorial.Engine;

public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>As large as the parent has room for.</summary>
    FitInParent,

    /// <summary>As small as still covers the parent.</summary>
    EnvelopeParent,
}
