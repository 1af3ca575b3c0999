using Vantorial.Engine;

namespace QV;

/// <summary>Its rectangle wants to be so many times as wide as it is high, as it was laid out last.</summary>
public sealed class Width2HeightLayoutElement() : RatioLayoutElement(Axis.Horizontal);

/// <summary>Its rectangle wants to be so many times as high as it is wide.</summary>
public sealed class Height2WidthLayoutElement() : RatioLayoutElement(Axis.Vertical);

public abstract class RatioLayoutElement(Axis driven) : Component, ILayoutElement
{
    private float _size;

    [Set]
    public float Percent
    {
        get;
        set
        {
            if (field != value && IsRunning) this.TouchLayout();
            field = value;
        }
    } = 1;

    int ILayoutElement.LayoutPriority => int.MaxValue;

    float ILayoutElement.PreferredSize(Axis axis) => axis == driven ? _size : -1;

    void ILayoutElement.Measure(Axis axis)
    {
        if (axis == driven) _size = (driven == Axis.Horizontal ? Rect.Height : Rect.Width) * Percent;
    }

    protected override void OnEnabled() => this.TouchLayout();
}
