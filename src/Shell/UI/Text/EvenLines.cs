using Vantorial.Engine;

namespace QV;

/// <summary>Balances lines, so that the last one doesn't contain a single word.</summary>
public static class EvenLines
{
    /// <returns>The smallest width that doesn't add a line.</returns>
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
