using System.Numerics;
using Vantorial.Engine;

namespace QV;

public static class ScrollRectExtensions
{
    /// <summary>Enlarges the content until it covers its children, by the same amount on both sides.</summary>
    public static void ResizeContentTransformToFit(this ScrollView scrollRect)
    {
        if (scrollRect.Content.Live() is not { } content) return;
        var before = content.SizeDelta;
        var size = before;
        foreach (var child in content.Object.Children)
            size = Vector2.Max(size, child.Rect.SizeDelta - new Vector2(child.Rect.OffsetMin.X, child.Rect.OffsetMax.Y));
        content.SizeDelta = size;
        content.AnchoredPosition -= (size - before) / 2;
    }
}
