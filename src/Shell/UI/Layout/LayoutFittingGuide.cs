using Vantorial.Engine;

namespace QV;

/// <summary>Tells the size that the layout gave its rectangle: pages read from it how large they should be.</summary>
public sealed class LayoutFittingGuide : Component, ILayoutController
{
    [Set] public float PreferredWidth { get; set; }
    [Set] public float PreferredHeight { get; set; }

    /// <summary>Off: the preferred width counts, whatever there is room for.</summary>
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
