using Vantorial.Engine;

namespace QV;

/// <summary>
/// Moves a part of a popover sideways to keep it on the screen. The arrow beside it keeps its position.
/// </summary>
public sealed class PopoverInView : Component, ILateUpdate
{
    /// <summary>The minimum distance to the screen's edges, in units.</summary>
    [Set] public float Margin { get; set; } = 8;

    public void LateUpdate()
    {
        if (SceneManager.Instance.SceneController?.MainPanel.Live() is not { } panel) return;
        // Uses the centre, since it is stable while the popover grows.
        var middle = panel.ToLocal(Object.Parent!.Transform.Position).X;
        var (half, box) = (Rect.Width / 2 + Margin, panel.Box);
        var x = Math.Clamp(middle, box.Left + half, Math.Max(box.Left + half, box.Right - half)) - middle;
        if (Rect.AnchoredPosition.X != x) Rect.AnchoredPosition = Rect.AnchoredPosition with { X = x };
    }
}
