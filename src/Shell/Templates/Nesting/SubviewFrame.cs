using Vantorial.Engine;

namespace QV;

/// <summary>
/// The container for the template that the element beside it shows. Its layout size is that of the template.
/// </summary>
internal sealed class SubviewFrame : Component, ITemplateAssetElementRecycler, ILayoutElement, ILayoutGroup
{
    private readonly float[,] _sizes = new float[Enum.GetValues<LayoutSize>().Length, 2];
    private TemplateAssetView? _subviewContent;

    public void Show(TemplateAssetView content)
    {
        _subviewContent = content;
        this.TouchLayout();
    }

    public void Recycle()
    {
        if (!_subviewContent.IsAlive()) return;
        _subviewContent.Destroy();
        this.TouchLayout();
    }

    public void Measure(Axis axis)
    {
        foreach (var size in Enum.GetValues<LayoutSize>())
            _sizes[(int)size, (int)axis] = _subviewContent.Live() is { } view ? World.Layout.GetSize(view.Rect, size, axis, otherwise: 0, out _) : 0;
    }

    public float MinSize(Axis axis) => _sizes[(int)LayoutSize.Min, (int)axis];
    public float PreferredSize(Axis axis) => _sizes[(int)LayoutSize.Preferred, (int)axis];
    public float FlexibleSize(Axis axis) => _sizes[(int)LayoutSize.Flexible, (int)axis];

    /// <summary>The template fills the rectangle by its anchors.</summary>
    void ILayoutController.Arrange(Axis axis) { }
}
