using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Measures the requested size of a rectangle outside of the layout pass.</summary>
public static class LayoutUtils
{
    /// <param name="dynamicSizing">Whether a layout group determined the size.</param>
    public static Vector2 GetMinSize(LayoutRect rect, out bool dynamicSizing, float defaultWidth = 0, float defaultHeight = 0) =>
        Get(rect, LayoutSize.Min, out dynamicSizing, defaultWidth, defaultHeight);

    public static Vector2 GetMinSize(LayoutRect rect) => GetMinSize(rect, out _);

    /// <inheritdoc cref="GetMinSize(LayoutRect, out bool, float, float)"/>
    public static Vector2 GetPreferredSize(LayoutRect rect, out bool dynamicSizing, float defaultWidth = 0, float defaultHeight = 0) =>
        Get(rect, LayoutSize.Preferred, out dynamicSizing, defaultWidth, defaultHeight);

    public static Vector2 GetPreferredSize(LayoutRect rect) => GetPreferredSize(rect, out _);

    /// <summary>Rectangles without a preferred size keep their current one.</summary>
    public static Vector2 GetPreferredSizeLayoutRectFallback(LayoutRect rect) => GetPreferredSize(rect, out _, rect.Width, rect.Height);

    /// <inheritdoc cref="GetMinSize(LayoutRect, out bool, float, float)"/>
    public static Vector2 GetFlexibleSize(LayoutRect rect, out bool dynamicSizing, float defaultWidth = 0, float defaultHeight = 0) =>
        Get(rect, LayoutSize.Flexible, out dynamicSizing, defaultWidth, defaultHeight);

    public static Vector2 GetFlexibleSize(LayoutRect rect) => GetFlexibleSize(rect, out _);

    /// <summary>Returns a position outside the visible area of the panel.</summary>
    public static Vector2 OffscreenPositionFromRT(LayoutRect panelRT) => panelRT.AnchoredPosition + panelRT.Size * new Vector2(4, 16);

    private static Vector2 Get(LayoutRect rect, LayoutSize size, out bool dynamicSizing, float defaultWidth, float defaultHeight)
    {
        var layout = rect.World.Layout;
        var asked = new Vector2(
            layout.GetSize(rect, size, Axis.Horizontal, defaultWidth, out var wide),
            layout.GetSize(rect, size, Axis.Vertical, defaultHeight, out var high));
        dynamicSizing = wide is ILayoutGroup || high is ILayoutGroup;
        return asked;
    }
}
