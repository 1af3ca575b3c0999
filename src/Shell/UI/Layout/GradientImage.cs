using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>Gives the image beside it a vertical gradient.</summary>
public sealed class GradientImage : Component
{
    [Set] public Color TopColor { get; set; }
    [Set] public Color BottomColor { get; set; }

    protected override void OnCreated() => Object.Need<Image>().Picture = Paint(TopColor, BottomColor, "x2='0' y2='1'");

    internal static Picture Paint(Color from, Color to, string direction)
    {
        static string Stop(int offset, Color color) =>
            $"<stop offset='{offset}' stop-color='{color.ToString()[..7]}' stop-opacity='{color.A.ToString(CultureInfo.InvariantCulture)}'/>";
        // Keep it as a small bitmap, which can be stretched. A drawing would be rendered in the size at which it is shown, up to 4 MB.
        return Picture.From(Picture.FromSvg($"""
            <svg xmlns='http://www.w3.org/2000/svg' width='64' height='64'>
            <defs><linearGradient id='g' x1='0' y1='0' {direction}>{Stop(0, from)}{Stop(1, to)}</linearGradient></defs>
            <rect width='64' height='64' fill='url(#g)'/></svg>
            """).At(1).Image);
    }
}
