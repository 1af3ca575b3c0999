/*
 * Requests a size on the driven axis from the rectangle's current size on the other one. Measure
 * stores it and PreferredSize returns it, so Measure has to run first.
 */
using Vantorial.Engine;

namespace QV;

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
