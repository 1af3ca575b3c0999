using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Keeps its rectangle at a fixed ratio of width to height.</summary>
public class AspectFitter : Component, IRectChanged
{
    private AspectMode _mode;
    private float _ratio = 1;

    [Set]
    public AspectMode AspectMode
    {
        get => _mode;
        set
        {
            _mode = value;
            Apply();
        }
    }

    /// <summary>Width for one unit of height.</summary>
    [Set]
    public float AspectRatio
    {
        get => _ratio;
        set
        {
            _ratio = value;
            Apply();
        }
    }

    void IRectChanged.RectChanged() => Apply();

    protected override void OnEnabled() => Apply();

    private void Apply()
    {
        // An object that is not active is fitted too: somebody may want to measure it.
        if (!IsCreated || !Enabled || _ratio <= 0) return;
        switch (_mode)
        {
            case AspectMode.WidthControlsHeight:
                Rect.SetSize(Axis.Vertical, Rect.Width / _ratio);
                break;
            case AspectMode.HeightControlsWidth:
                Rect.SetSize(Axis.Horizontal, Rect.Height * _ratio);
                break;
            case AspectMode.FitInParent or AspectMode.EnvelopeParent:
                var parent = Object.Parent?.Transform is LayoutRect above ? above.Size : Vector2.Zero;
                var fromWidth = parent.X < parent.Y * _ratio == (_mode == AspectMode.FitInParent);
                var room = parent - (fromWidth ? new Vector2(parent.X, parent.X / _ratio) : new Vector2(parent.Y * _ratio, parent.Y));
                // The pivot says which side of the parent it keeps to.
                var (low, high) = (room * Rect.Pivot, room * (Vector2.One - Rect.Pivot));
                // Tied to all edges, so that it hears of it when the parent changes.
                Rect.Fill(new(Left: low.X, Top: high.Y, Bottom: low.Y, Right: high.X));
                break;
        }
    }
}
