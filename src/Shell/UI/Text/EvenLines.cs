using Vantorial.Engine;

namespace QV;

/// <summary>Lines of about the same length, so that no word is left alone in the last one.</summary>
public static class EvenLines
{
    /// <returns>The narrowest width that takes no further line.</returns>
    public static float WidthOf(Label label, float widest)
    {
        var height = label.GetPreferredSize(widest).Y;
        var (narrow, wide) = (widest / 2, widest);
        while (wide - narrow > 2)
        {
            var middle = (narrow + wide) / 2;
            if (label.GetPreferredSize(middle).Y > height) narrow = middle;
            else wide = middle;
        }
        return wide;
    }
}
