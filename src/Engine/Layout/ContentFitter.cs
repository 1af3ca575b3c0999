namespace Vantorial.Engine;

/// <summary>
/// Makes its rectangle as large as its own layout elements want it, a group being one of them. Below a group that
/// gives out sizes it does nothing: the group asks the same elements.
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
