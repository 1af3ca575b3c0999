using Vantorial.Engine;

namespace QV;

/// <summary>Reports the size that the layout assigned to its rectangle. Pages use it as their size.</summary>
public sealed class LayoutFittingGuide : Component, ILayoutController
{
    [Set] public float PreferredWidth { get; set; }
    [Set] public float PreferredHeight { get; set; }

    /// <summary>Whether to report the width from the layout instead of the preferred one.</summary>
    [Set] public bool FitWidth { get; set; } = true;
    [Set] public bool FitHeight { get; set; } = true;

    public float FittedWidth { get; private set; }
    public float FittedHeight { get; private set; }

    public void Arrange(Axis axis)
    {
        if (axis == Axis.Horizontal) FittedWidth = FitWidth ? Rect.Width : PreferredWidth;
        else FittedHeight = FitHeight ? Rect.Height : PreferredHeight;
    }

    protected override void OnEnabled() => this.TouchLayout();
}
