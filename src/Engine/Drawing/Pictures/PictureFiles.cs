using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Loads pictures by path, as .svg or .png, with the borders from the stretch table of their folder.</summary>
internal static class PictureFiles
{
    /// <summary>The space around all interface pictures, for outlines and shadows.</summary>
    private const float KitBleed = 8;

    public static Picture Read(Assets assets, string path, PictureCache cache)
    {
        if (assets.FindFile(path + ".svg") is { } svg)
        {
            var source = new SvgSource(File.ReadAllText(svg), cache, $"{path}.svg");
            var bleed = source.Overflows ? SvgSource.Overflow : path.StartsWith("pictures/ui/", StringComparison.Ordinal) ? KitBleed : 0;
            return new Picture(source, bleed, ReadBorder(assets, path, bleed));
        }
        using var data = SKData.Create(assets.FindFile(path + ".png") ?? throw new FileNotFoundException($"there is no picture content/{path}.svg or .png"));
        return Picture.From(SKImage.FromEncodedData(data) ?? throw new FormatException($"content/{path}.png is not a picture"),
            border: ReadBorder(assets, path, 0));
    }

    private static Insets ReadBorder(Assets assets, string path, float bleed)
    {
        var folder = path[..path.LastIndexOf('/')];
        var table = assets.Get<StretchTable>(folder);
        return table.Borders.TryGetValue(path[(folder.Length + 1)..], out var border)
            ? new(border.Left - bleed, border.Top - bleed, border.Bottom - bleed, border.Right - bleed)
            : default;
    }
}
