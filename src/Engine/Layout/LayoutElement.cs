namespace Vantorial.Engine;

/// <summary>Overrides the sizes of an object; -1 keeps what its other elements ask for.</summary>
public sealed class LayoutElement : Component, ILayoutElement, ILayoutIgnorer
{
    private float _minWidth = -1, _minHeight = -1, _preferredWidth = -1, _preferredHeight = -1;
    private float _flexibleWidth = -1, _flexibleHeight = -1;
    private int _priority = 1;
    private bool _ignore;

    [Set] public float MinWidth { get => _minWidth; set => this.Change(ref _minWidth, value); }
    [Set] public float MinHeight { get => _minHeight; set => this.Change(ref _minHeight, value); }
    [Set] public float PreferredWidth { get => _preferredWidth; set => this.Change(ref _preferredWidth, value); }
    [Set] public float PreferredHeight { get => _preferredHeight; set => this.Change(ref _preferredHeight, value); }
    [Set] public float FlexibleWidth { get => _flexibleWidth; set => this.Change(ref _flexibleWidth, value); }
    [Set] public float FlexibleHeight { get => _flexibleHeight; set => this.Change(ref _flexibleHeight, value); }
    [Set] public int Priority { get => _priority; set => this.Change(ref _priority, value); }

    /// <summary>Whether the parent's layout skips this object.</summary>
    [Set] public bool Ignore { get => _ignore; set => this.Change(ref _ignore, value); }

    int ILayoutElement.LayoutPriority => _priority;
    bool ILayoutIgnorer.IgnoresLayout => _ignore;

    public float MinSize(Axis axis) => axis == Axis.Horizontal ? _minWidth : _minHeight;
    public float PreferredSize(Axis axis) => axis == Axis.Horizontal ? _preferredWidth : _preferredHeight;
    public float FlexibleSize(Axis axis) => axis == Axis.Horizontal ? _flexibleWidth : _flexibleHeight;

    protected override void OnEnabled() => this.TouchLayout();
    protected override void OnDisabled() => this.TouchLayout();
}
