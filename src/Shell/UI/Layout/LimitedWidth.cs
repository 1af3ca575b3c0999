using Vantorial.Engine;

namespace QV;

/// <summary>Limits the preferred width of the label beside it. Longer texts wrap.</summary>
public sealed class LimitedWidth : Component, ILayoutElement
{
    [Set] public float MaxWidth { get; set; } = 200;

    int ILayoutElement.LayoutPriority => 1;

    float ILayoutElement.PreferredSize(Axis axis) =>
        axis == Axis.Horizontal ? MathF.Min(MaxWidth, MathF.Ceiling(Object.Need<Label>().GetPreferredSize().X)) : -1;
}
