using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Keeps a fixed aspect ratio.</summary>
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

    /// <summary>Width divided by height.</summary>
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
        // Inactive objects are resized too, since they can be measured.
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
                // The pivot sets the alignment within the parent.
                var (low, high) = (room * Rect.Pivot, room * (Vector2.One - Rect.Pivot));
                // Anchoring to all edges makes changes of the parent's size trigger this again.
                Rect.Fill(new(Left: low.X, Top: high.Y, Bottom: low.Y, Right: high.X));
                break;
        }
    }
}
