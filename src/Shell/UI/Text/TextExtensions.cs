using Vantorial.Engine;

namespace QV;

/// <summary>Measures the text of labels.</summary>
public static class TextExtensions
{
    /// <summary>Returns the height of the text at the label's width, with one unit for each time that it fills the label.</summary>
    public static float CalculateMaxHeight(this Label label)
    {
        var height = label.GetPreferredSize(label.Rect.Width).Y;
        return height + MathF.Ceiling(height / label.Rect.Height);
    }

    /// <summary>Returns the width of the text on a single line, within limits.</summary>
    public static float CalculateMaxWidth(this Label label, float minWidth, float maxWidth) =>
        Math.Clamp(MathF.Ceiling(label.GetPreferredSize().X), minWidth, maxWidth);
}
