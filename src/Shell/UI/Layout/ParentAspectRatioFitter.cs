/*
 * Multiplies the parent's size by a factor for each axis that the parent controls and leaves the
 * other axis alone. The result is recomputed on enabling, on a rectangle change and when a setting
 * gets a different value.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Sets its size to a fraction of its parent's size.</summary>
public sealed class ParentAspectRatioFitter : Component, IRectChanged
{
    [Set] public bool ParentControlsWidth { get; set => Change(ref field, value); }
    [Set] public bool ParentControlsHeight { get; set => Change(ref field, value); }

    /// <summary>1 is the parent's full width.</summary>
    [Set] public float WidthAspectRatio { get; set => Change(ref field, value); }
    [Set] public float HeightAspectRatio { get; set => Change(ref field, value); }

    void IRectChanged.RectChanged() => UpdateRect();

    protected override void OnEnabled() => UpdateRect();

    private void UpdateRect()
    {
        // Setters can get here before the component runs; OnEnabled then applies their values
        // together.
        if (!IsRunning) return;
        // Without a parent rectangle the size counts as zero, so controlled axes shrink to 0.
        var parent = Object.Parent?.Transform is LayoutRect above ? above.Size : Vector2.Zero;
        if (ParentControlsWidth) Rect.SetSize(Axis.Horizontal, parent.X * WidthAspectRatio);
        if (ParentControlsHeight) Rect.SetSize(Axis.Vertical, parent.Y * HeightAspectRatio);
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        UpdateRect();
    }
}
