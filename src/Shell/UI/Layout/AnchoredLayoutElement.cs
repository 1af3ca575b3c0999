using Vantorial.Engine;

namespace QV;

/// <summary>Requests a fraction of another rectangle's size. Negative fractions request nothing.</summary>
public sealed class AnchoredLayoutElement : Component, ILayoutElement, ILayoutIgnorer, IParentChanged
{
    private readonly float[] _sizes = [-1, -1, -1, -1, -1, -1];

    [Set] public LayoutRect? SourceLayoutRect { get; set => Change(ref field, value); }
    [Set] public bool IgnoreLayout { get; set => Change(ref field, value); }
    [Set] public float MinWidthPercent { get; set => Change(ref field, value); } = -1;
    [Set] public float MinHeightPercent { get; set => Change(ref field, value); } = -1;
    [Set] public float PreferredWidthPercent { get; set => Change(ref field, value); } = -1;
    [Set] public float PreferredHeightPercent { get; set => Change(ref field, value); } = -1;
    [Set] public float FlexibleWidthPercent { get; set => Change(ref field, value); } = -1;
    [Set] public float FlexibleHeightPercent { get; set => Change(ref field, value); } = -1;

    int ILayoutElement.LayoutPriority => 1;
    bool ILayoutIgnorer.IgnoresLayout => IgnoreLayout;

    public float MinSize(Axis axis) => _sizes[(int)axis];
    public float PreferredSize(Axis axis) => _sizes[2 + (int)axis];
    public float FlexibleSize(Axis axis) => _sizes[4 + (int)axis];

    public void Measure(Axis axis)
    {
        var wide = axis == Axis.Horizontal;
        var source = SourceLayoutRect.Live();
        Set(0, wide ? MinWidthPercent : MinHeightPercent);
        Set(2, wide ? PreferredWidthPercent : PreferredHeightPercent);
        Set(4, wide ? FlexibleWidthPercent : FlexibleHeightPercent);

        void Set(int size, float part) =>
            _sizes[size + (int)axis] = part < 0 || source is not { Size: var whole } ? -1 : part * (wide ? whole.X : whole.Y);
    }

    void IParentChanged.ParentChanged() => SetDirty();

    protected override void OnEnabled() => SetDirty();
    protected override void OnDisabled() => this.TouchLayout();

    private void SetDirty()
    {
        if (IsRunning) this.TouchLayout();
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        SetDirty();
    }
}
