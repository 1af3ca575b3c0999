using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps its rectangle at a fixed ratio, if asked only one frame after it appears: its parent may not have its size before.</summary>
public sealed class VntAspectRatioFitter : AspectFitter
{
    [Set] public bool DelayUpdateOnEnable { get; set; }

    protected override void OnEnabled()
    {
        if (DelayUpdateOnEnable) StartRoutine(FitLater());
        else base.OnEnabled();
    }

    private IEnumerator FitLater()
    {
        yield return null;
        base.OnEnabled();
    }
}

/// <summary>Makes its rectangle a part of its parent's size.</summary>
public sealed class ParentAspectRatioFitter : Component, IRectChanged
{
    [Set] public bool ParentControlsWidth { get; set => Change(ref field, value); }
    [Set] public bool ParentControlsHeight { get; set => Change(ref field, value); }

    /// <summary>1 is the parent's whole width.</summary>
    [Set] public float WidthAspectRatio { get; set => Change(ref field, value); }
    [Set] public float HeightAspectRatio { get; set => Change(ref field, value); }

    void IRectChanged.RectChanged() => UpdateRect();

    protected override void OnEnabled() => UpdateRect();

    private void UpdateRect()
    {
        if (!IsRunning) return;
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

/// <summary>Shows whichever of its pictures is nearest to the rectangle in shape.</summary>
public sealed class MultiAspectImage : Component, ILayoutController, IRectChanged
{
    [Set] public List<Picture> Sprites { get; set; } = [];

    void ILayoutController.Arrange(Axis axis) => OverrideBestSprite();
    void IRectChanged.RectChanged() => OverrideBestSprite();

    protected override void OnEnabled() => OverrideBestSprite();

    private void OverrideBestSprite()
    {
        var shape = Rect.Height / Rect.Width;
        if (Sprites.MinBy(sprite => MathF.Abs(sprite.Size.Y / sprite.Size.X - shape)) is { } best) Object.Need<Image>().OverridePicture = best;
    }
}

/// <summary>The cells of its grid are as large as the grid: one page at a time.</summary>
public sealed class GridFitter : Component, ILayoutController, IRectChanged
{
    [Set] public bool FitWidth { get; set; } = true;
    [Set] public bool FitHeight { get; set; } = true;

    void ILayoutController.Arrange(Axis axis) => Fit();
    void IRectChanged.RectChanged() => Fit();

    protected override void OnEnabled() => Fit();

    private void Fit()
    {
        var grid = Object.Need<GridGroup>();
        grid.CellSize = new(FitWidth ? Rect.Width : grid.CellSize.X, FitHeight ? Rect.Height : grid.CellSize.Y);
    }
}
