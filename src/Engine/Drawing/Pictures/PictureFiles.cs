using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>Reads pictures by path: a drawing (.svg) or a bitmap (.png), with what its folder's table says of its margins.</summary>
internal static class PictureFiles
{
    /// <summary>Every piece of the interface kit has this room around it, for ink and shadow.</summary>
    private const float KitBleed = 8;

    public static Picture Read(Assets assets, string path, PictureCache cache)
    {
        if (assets.FindFile(path + ".svg") is { } svg)
        {
            var source = new SvgSource(File.ReadAllText(svg), cache);
            var bleed = source.Overflows ? SvgSource.Overflow : path.StartsWith("pictures/ui/", StringComparison.Ordinal) ? KitBleed : 0;
            return new Picture(source, bleed, ReadBorder(assets, path, bleed));
        }
        using var data = SKData.Create(assets.FindFile(path + ".png") ?? throw new FileNotFoundException($"there is no picture content/{path}.svg or .png"));
        return Picture.From(SKImage.FromEncodedData(data) ?? throw new FormatException($"content/{path}.png is no picture"), border: ReadBorder(assets, path, 0));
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
