using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>The drawing commands of a text. Letters are grouped by colour, so that drawing needs few calls.</summary>
internal sealed class TextPaint : IDisposable
{
    /// <summary>The part of an inline picture above the baseline.</summary>
    private const float PictureAscent = 0.82f;

    public readonly record struct Run(SKTextBlob Blob, Color? Color);
    public readonly record struct PlacedPicture(Picture Picture, SKRect Box);
    public readonly record struct Underline(SKRect Box, Color? Color);

    public List<Run> Runs { get; } = [];
    public List<PlacedPicture> Pictures { get; } = [];
    public List<Underline> Underlines { get; } = [];

    public TextPaint(ShapedText text, List<TextLine> lines, float[] lefts, float scale)
    {
        var builders = new List<(Color? Color, SKTextBlobBuilder Builder)>();
        var (glyphs, places) = (new List<ushort>(), new List<SKPoint>());
        foreach (var line in lines)
        {
            for (var i = line.First; i < line.End;)
            {
                var index = text.Letters[i].Look;
                var look = text.Looks[index];
                for (; i < line.End && text.Letters[i].Look == index; i++)
                {
                    var letter = text.Letters[i];
                    if (look.Marks.Underlined) AddUnderline(line, letter, look, lefts[i], scale);
                    if (look.Picture is { } picture) AddPicture(picture, lefts[i], line.Baseline, letter.Advance * scale);
                    for (var glyph = letter.FirstGlyph; glyph < letter.GlyphEnd; glyph++)
                    {
                        var offset = text.Offsets[glyph];
                        glyphs.Add(text.Glyphs[glyph]);
                        places.Add(new(lefts[i] + offset.X * scale, line.Baseline + offset.Y * scale));
                    }
                }
                Flush(look);
            }
            if (!line.HasEllipsis) continue;
            var first = text.Looks[text.Letters[line.First].Look];
            glyphs.Add(first.Face.Ellipsis);
            places.Add(new(line.Left + line.Width - first.Face.EllipsisWidth * first.Size * scale, line.Baseline));
            Flush(first);
        }
        foreach (var (color, builder) in builders)
        {
            if (builder.Build() is { } blob) Runs.Add(new(blob, color));
            builder.Dispose();
        }

        void Flush(LetterLook look)
        {
            if (glyphs.Count == 0) return;
            var color = look.Marks.Color;
            var index = builders.FindIndex(builder => builder.Color == color);
            if (index < 0)
            {
                index = builders.Count;
                builders.Add((color, new()));
            }
            using var font = look.Face.At(look.Size * scale);
            builders[index].Builder.AddPositionedRun(CollectionsMarshal.AsSpan(glyphs), font, CollectionsMarshal.AsSpan(places));
            glyphs.Clear();
            places.Clear();
        }
    }

    public void Dispose()
    {
        foreach (var run in Runs) run.Blob.Dispose();
    }

    private void AddPicture(Picture picture, float left, float baseline, float width)
    {
        var height = width * picture.Size.Y / picture.Size.X;
        Pictures.Add(new(picture, SKRect.Create(left, baseline - height * PictureAscent, width, height)));
    }

    /// <summary>Extends the previous underline if possible, even if the formatting differs. Trailing spaces are not underlined.</summary>
    private void AddUnderline(TextLine line, Letter letter, LetterLook look, float left, float scale)
    {
        if (left >= line.Left + line.Width) return;
        var (size, color) = (look.Size * scale, look.Marks.Color);
        var box = SKRect.Create(left, line.Baseline + size * 0.1f, letter.Advance * scale, MathF.Max(0.5f, size * 0.06f));
        var last = Underlines.Count > 0 ? Underlines[^1] : default;
        if (last.Color == color && last.Box.Top == box.Top && MathF.Abs(last.Box.Right - left) < 0.1f)
            Underlines[^1] = last with { Box = last.Box with { Right = box.Right } };
        else Underlines.Add(new(box, color));
    }
}
