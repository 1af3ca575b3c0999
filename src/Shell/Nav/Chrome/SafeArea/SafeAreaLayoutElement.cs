using Vantorial.Engine;

namespace QV;

/// <summary>Reserves space in a layout for the inset of the safe area at one edge.</summary>
public sealed class SafeAreaLayoutElement : Component, ILayoutElement
{
    public enum Edge { Top, Bottom }

    [Set(Name = "edge")] public Edge At { get; set; }
    [Set] public int LayoutPriority { get; set; }

    public float MinSize(Axis axis) => 0;

    public float PreferredSize(Axis axis)
    {
        if (axis == Axis.Horizontal) return 0;
        var insets = SafeAreaUtil.GetInsets();
        return At == Edge.Top ? insets.Top : insets.Bottom;
    }

    public float FlexibleSize(Axis axis) => 0;
}
