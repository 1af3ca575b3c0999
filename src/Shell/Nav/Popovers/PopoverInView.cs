using Vantorial.Engine;

namespace QV;

/// <summary>Moves its part of a popover sideways, so that all of it stays on the screen. The arrow beside it stays at its place.</summary>
public sealed class PopoverInView : Component, ILateUpdate
{
    /// <summary>Units between it and the edges.</summary>
    [Set] public float Margin { get; set; } = 8;

    public void LateUpdate()
    {
        if (SceneManager.Instance.SceneController?.MainPanel.Live() is not { } panel) return;
        // The popover may be growing: its middle is there from the start.
        var middle = panel.ToLocal(Object.Parent!.Transform.Position).X;
        var (half, box) = (Rect.Width / 2 + Margin, panel.Box);
        var x = Math.Clamp(middle, box.Left + half, Math.Max(box.Left + half, box.Right - half)) - middle;
        if (Rect.AnchoredPosition.X != x) Rect.AnchoredPosition = Rect.AnchoredPosition with { X = x };
    }
}
