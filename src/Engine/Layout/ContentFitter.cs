namespace Vantorial.Engine;

/// <summary>
/// Resizes its rectangle to the size that the layout elements on the same object ask for. No effect in a group that
/// sets the size of its children.
/// </summary>
public sealed class ContentFitter : Component, ILayoutSelfController
{
    private ContentFit _width, _height;

    [Set] public ContentFit Width { get => _width; set => this.Change(ref _width, value); }
    [Set] public ContentFit Height { get => _height; set => this.Change(ref _height, value); }

    public void Arrange(Axis axis)
    {
        var fit = axis == Axis.Horizontal ? _width : _height;
        if (fit == ContentFit.None || LayoutSystem.IsSizedFromAbove(Rect, axis)) return;
        var min = LayoutSystem.Read(Rect, LayoutSize.Min, axis, -1, out _);
        var size = fit == ContentFit.Min ? min : Math.Max(min, LayoutSystem.Read(Rect, LayoutSize.Preferred, axis, -1, out _));
        if (size >= 0) Rect.FitSize(axis, size);
    }

    protected override void OnEnabled() => this.TouchLayout();
    protected override void OnDisabled() => this.TouchLayout();
}
