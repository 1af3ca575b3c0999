using System.Globalization;
using System.Numerics;
using HarfBuzzSharp;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A text, shaped, broken into lines and put in place, ready to be measured, hit and painted. Places are units from
/// the upper left of its box, Y down, as texts are read.
/// </summary>
public sealed class TextLayout : IDisposable
{
    /// <summary>Letters that stack endless marks on top of each other are cut off here.</summary>
    private const int MostMarks = 8;

    private const float BoldWeight = 800;
    private const float ShrinkStep = 0.94f;

    private readonly List<Piece> _pieces = [];
    private readonly List<Line> _lines = [];
    private readonly List<Run> _runs = [];
    private readonly List<PlacedPicture> _pictures = [];
    private readonly List<(SKRect Box, Color? Color)> _underlines = [];

    public string Text { get; }
    public TextStyle Style { get; }

    /// <summary>What it takes, which may be more than its box.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The letters' size after shrinking.</summary>
    public float FontSize { get; private set; }

    public int LineCount => _lines.Count;

    internal List<Run> Runs => _runs;
    internal List<PlacedPicture> Pictures => _pictures;
    internal List<(SKRect Box, Color? Color)> Underlines => _underlines;

    /// <param name="box">Where it has to fit; endless for "as large as it is".</param>
    public TextLayout(Fonts fonts, string text, TextStyle style, Vector2 box, TextSprites? sprites = null)
    {
        (Text, Style) = (text, style);
        Shape(fonts, RichText.Parse(text, style.Rich), sprites);
        var scale = 1f;
        Break(box.X, scale);
        if (style.SmallestSize > 0)
        {
            var least = style.SmallestSize / style.Size;
            while ((Size.X > box.X + 0.01f || Size.Y > box.Y + 0.01f || _lines.Exists(line => line.BreaksWord)) && scale > least)
            {
                scale = MathF.Max(scale * ShrinkStep, least);
                Break(box.X, scale);
            }
        }
        FontSize = style.Size * scale;
        if (style.Overflow == TextOverflow.Ellipsis) Cut(fonts, box, scale);
        Place(box, scale);
    }

    /// <summary>The link under a point, or null.</summary>
    public string? LinkAt(Vector2 point)
    {
        foreach (var line in _lines)
            for (var i = line.First; i < line.End; i++)
                if (_pieces[i].Marks.Link is { } link && _pieces[i].Box.Contains(point.X, point.Y)) return link;
        return null;
    }

    /// <summary>Where a cursor stands that is so many UTF-16 units into the text without its markup: its top, and its height.</summary>
    public (Vector2 Top, float Height) CaretAt(int index)
    {
        foreach (var line in _lines)
        {
            for (var i = line.First; i < line.End; i++)
            {
                var piece = _pieces[i];
                if (index >= piece.Start && index < piece.Start + piece.Length) return (new(piece.Box.Left + piece.OffsetOf(index - piece.Start) * piece.Scale, line.Top), line.Height);
            }
        }
        if (_lines.Count == 0) return (Vector2.Zero, FontSize * 1.36f);
        var last = _lines[^1];
        var end = last.End > last.First ? _pieces[last.End - 1] : default;
        return (new(end.Marks == default && end.Length == 0 ? last.Left : end.IsBreak ? last.Left : end.Box.Right, last.Top), last.Height);
    }

    /// <summary>The place in the text that lies nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        var nearest = 0;
        var distance = float.MaxValue;
        var length = _pieces.Count == 0 ? 0 : _pieces[^1].Start + _pieces[^1].Length;
        for (var i = 0; i <= length; i++)
        {
            var (top, height) = CaretAt(i);
            var away = MathF.Abs(top.X - point.X) + 1000 * MathF.Max(0, MathF.Max(top.Y - point.Y, point.Y - top.Y - height));
            if (away < distance) (nearest, distance) = (i, away);
        }
        return nearest;
    }

    public void Dispose()
    {
        foreach (var run in _runs) run.Blob.Dispose();
    }

    // --- Shaping

    private void Shape(Fonts fonts, List<TextSpan> spans, TextSprites? sprites)
    {
        var start = 0;
        foreach (var (text, marks) in spans)
        {
            if (marks.Sprite is { } name && sprites?.FindSprite(name) is { } sprite) AddPicture(fonts, sprite, marks, start, text.Length);
            else if (marks.Sprite is null) ShapeSpan(fonts, text, marks, start, sprites);
            start += text.Length;
        }
    }

    /// <summary>Cuts a span into words, and words where another font or a picture takes over.</summary>
    private void ShapeSpan(Fonts fonts, string text, TextMarks marks, int start, TextSprites? sprites)
    {
        var face = fonts.Find(Style.Face, marks.Bold ? (int)BoldWeight : Style.Weight, Style.Italic || marks.Italic);
        var from = 0;
        Typeface? current = null;
        for (var at = 0; at < text.Length;)
        {
            if (sprites?.FindEmoji(text, at) is ({ } emoji, var taken))
            {
                Flush(at);
                AddPicture(fonts, emoji, marks, start + at, taken);
                from = at += taken;
                continue;
            }
            var length = StringInfo.GetNextTextElementLength(text, at);
            var letter = char.IsSurrogatePair(text, at) ? char.ConvertToUtf32(text, at) : text[at];
            if (letter == '\n')
            {
                Flush(at);
                _pieces.Add(new() { Start = start + at, Length = 1, IsBreak = true, Face = face, Size = SizeOf(marks), Marks = marks });
                from = at += length;
                continue;
            }
            var needed = fonts.ForLetter(face, letter);
            if (current is not null && needed != current) Flush(at);
            current = needed;
            at += length;
            // Words end behind their spaces and hyphens; scripts without spaces break anywhere.
            if (letter is ' ' or '\t' or '-' or '\u200b' || IsIdeograph(letter)) Flush(at);
        }
        Flush(text.Length);

        void Flush(int end)
        {
            if (end > from) _pieces.Add(ShapePiece(text[from..end], current ?? face, marks, start + from));
            from = end;
        }
    }

    private Piece ShapePiece(string text, Typeface face, TextMarks marks, int start)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(Clean(text));
        buffer.GuessSegmentProperties();
        face.Shaper.Shape(buffer);
        var glyphs = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var piece = new Piece
        {
            Start = start, Length = text.Length, Face = face, Size = SizeOf(marks), Marks = marks,
            CanBreakAfter = text[^1] is ' ' or '\t' or '-' or '\u200b' || IsIdeograph(text[^1]),
            Glyphs = new ushort[glyphs.Length], Offsets = new SKPoint[glyphs.Length], Clusters = new int[glyphs.Length],
            Space = text.Length - text.TrimEnd(' ', '\t').Length,
        };
        var size = piece.Size / Typeface.ShapingSize;
        var (x, ink) = (0f, 0f);
        for (var i = 0; i < glyphs.Length; i++)
        {
            piece.Glyphs[i] = (ushort)glyphs[i].Codepoint;
            piece.Clusters[i] = (int)glyphs[i].Cluster;
            piece.Offsets[i] = new(x + places[i].XOffset * size, -places[i].YOffset * size);
            if (i == glyphs.Length - piece.Space) ink = x;
            x += places[i].XAdvance * size + Style.LetterSpacing;
        }
        return piece with { Width = x, InkWidth = piece.Space == 0 ? x : ink };
    }

    private void AddPicture(Fonts fonts, Picture picture, TextMarks marks, int start, int length)
    {
        var face = fonts.Find(Style.Face, Style.Weight, false);
        var size = SizeOf(marks);
        var height = size * (face.Ascent + face.Descent) * 0.9f;
        var width = height * picture.Size.X / picture.Size.Y;
        _pieces.Add(new() { Start = start, Length = length, Face = face, Size = size, Marks = marks, Picture = picture, Width = width, InkWidth = width, CanBreakAfter = true });
    }

    private float SizeOf(TextMarks marks) => marks.Size > 0 ? marks.Size : Style.Size * (marks.SizeFactor > 0 ? marks.SizeFactor : 1);

    /// <summary>Control characters show nothing, and no letter wears more marks than a language needs.</summary>
    private static string Clean(string text)
    {
        var marks = 0;
        var isClean = true;
        foreach (var c in text)
        {
            marks = CharUnicodeInfo.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            isClean &= marks <= MostMarks && !char.IsControl(c) && c is not (>= '\u202a' and <= '\u202e' or >= '\u2066' and <= '\u2069');
        }
        if (isClean) return text;
        var clean = text.ToCharArray();
        marks = 0;
        for (var i = 0; i < clean.Length; i++)
        {
            marks = CharUnicodeInfo.GetUnicodeCategory(clean[i]) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            // The length must stay: places in the text count on it.
            if (marks > MostMarks || char.IsControl(clean[i]) || clean[i] is >= '\u202a' and <= '\u202e' or >= '\u2066' and <= '\u2069') clean[i] = '\u200b';
        }
        return new(clean);
    }

    private static bool IsIdeograph(int letter) => letter is >= 0x2e80 and <= 0xd7ff or >= 0xf900 and <= 0xfaff or >= 0x20000 and <= 0x3ffff;

    // --- Lines

    private void Break(float width, float scale)
    {
        _lines.Clear();
        if (!Style.Wraps) width = float.PositiveInfinity;
        var first = 0;
        var x = 0f;
        var lastBreak = -1;
        for (var i = 0; i < _pieces.Count; i++)
        {
            var piece = _pieces[i];
            if (piece.IsBreak)
            {
                AddLine(first, i + 1, scale);
                (first, x, lastBreak) = (i + 1, 0, -1);
                continue;
            }
            if (x + piece.InkWidth * scale > width + 0.01f && i > first)
            {
                if (lastBreak >= first)
                {
                    AddLine(first, lastBreak + 1, scale);
                    first = i = lastBreak + 1;
                }
                else
                {
                    AddLine(first, i, scale);
                    first = i;
                }
                (x, lastBreak) = (0, -1);
                piece = _pieces[i];
            }
            if (x == 0 && piece.InkWidth * scale > width + 0.01f && piece.Length > 1 && piece.Picture is null && TrySplit(i, width / scale))
            {
                AddLine(i, i + 1, scale, breaksWord: true);
                (first, x, lastBreak) = (i + 1, 0, -1);
                continue;
            }
            x += piece.Width * scale;
            if (piece.CanBreakAfter) lastBreak = i;
        }
        if (first < _pieces.Count || _pieces.Count == 0 || _pieces[^1].IsBreak) AddLine(first, _pieces.Count, scale);

        Size = Vector2.Zero;
        foreach (var line in _lines) Size = new(MathF.Max(Size.X, line.Width), Size.Y + line.Height);
    }

    /// <summary>A word longer than a line is cut between its letters.</summary>
    private bool TrySplit(int index, float width)
    {
        var piece = _pieces[index];
        var cut = 0;
        for (var i = 1; i < piece.Glyphs.Length; i++)
        {
            if (piece.Clusters[i] <= piece.Clusters[i - 1] || piece.Offsets[i].X > width) break;
            cut = i;
        }
        if (piece.Glyphs.Length < 2 || piece.Clusters[1] < piece.Clusters[0]) return false;
        cut = Math.Max(cut, 1);
        var x = piece.Offsets[cut].X;
        var letters = piece.Clusters[cut];
        _pieces[index] = piece with { Length = letters, Width = x, InkWidth = x, Space = 0, Glyphs = piece.Glyphs[..cut], Offsets = piece.Offsets[..cut], Clusters = piece.Clusters[..cut] };
        _pieces.Insert(index + 1, piece with
        {
            Start = piece.Start + letters, Length = piece.Length - letters, Width = piece.Width - x, InkWidth = piece.InkWidth - x,
            Glyphs = piece.Glyphs[cut..], Clusters = [.. piece.Clusters[cut..].Select(cluster => cluster - letters)],
            Offsets = [.. piece.Offsets[cut..].Select(offset => new SKPoint(offset.X - x, offset.Y))],
        });
        return true;
    }

    private void AddLine(int first, int end, float scale, bool breaksWord = false)
    {
        var line = new Line { First = first, End = end, BreaksWord = breaksWord };
        var last = end - 1;
        while (last > first && _pieces[last].IsBreak) last--;
        for (var i = first; i < end; i++) line.Width += (i == last ? _pieces[i].InkWidth : _pieces[i].Width) * scale;
        var tallest = end > first ? Enumerable.Range(first, end - first).Max(i => _pieces[i].Size) : Style.Size;
        var face = end > first ? _pieces[first].Face : _pieces.Count > 0 ? _pieces[0].Face : null;
        line.Ascent = tallest * scale * (face?.Ascent ?? 1.07f);
        line.Height = tallest * scale * ((face?.Ascent ?? 1.07f) + (face?.Descent ?? 0.29f)) * Style.LineHeight;
        _lines.Add(line);
    }

    private void Cut(Fonts fonts, Vector2 box, float scale)
    {
        var fits = 0;
        for (var height = 0f; fits < _lines.Count && height + _lines[fits].Height <= box.Y + 0.5f; fits++) height += _lines[fits].Height;
        fits = Math.Max(fits, 1);
        var isTooWide = _lines[Math.Min(fits, _lines.Count) - 1].Width > box.X + 0.5f;
        if (fits >= _lines.Count && !isTooWide) return;
        if (fits < _lines.Count) _lines.RemoveRange(fits, _lines.Count - fits);

        var line = _lines[^1];
        var dots = ShapePiece("…", fonts.Find(Style.Face, Style.Weight, Style.Italic), default, Text.Length);
        var room = (box.X / scale) - dots.Width;
        var x = 0f;
        var end = line.First;
        for (; end < line.End && !_pieces[end].IsBreak; end++)
        {
            if (x + _pieces[end].InkWidth > room)
            {
                if (_pieces[end].Glyphs.Length > 1 && room - x > _pieces[end].Offsets[1].X && TrySplit(end, room - x)) end++;
                break;
            }
            x += _pieces[end].Width;
        }
        _pieces.RemoveRange(end, _pieces.Count - end);
        // The dots follow the last letter, not the space behind it.
        if (end > line.First) _pieces[^1] = _pieces[^1] with { Width = _pieces[^1].InkWidth };
        _pieces.Add(dots);
        _lines.RemoveAt(_lines.Count - 1);
        AddLine(line.First, _pieces.Count, scale);
        Size = new(_lines.Max(kept => kept.Width), _lines.Sum(kept => kept.Height));
    }

    // --- Places

    private void Place(Vector2 box, float scale)
    {
        var y = float.IsFinite(box.Y) ? (box.Y - Size.Y) * Style.Align.Share(Axis.Vertical) : 0;
        foreach (var line in _lines)
        {
            var x = float.IsFinite(box.X) ? (box.X - line.Width) * Style.Align.Share(Axis.Horizontal) : 0;
            (line.Left, line.Top) = (x, y);
            // What the line height adds or takes lies above and below alike.
            var baseline = y + line.Ascent + (line.Height - line.Height / Style.LineHeight) / 2;
            for (var i = line.First; i < line.End; i++)
            {
                var piece = _pieces[i] with { Scale = scale, Box = SKRect.Create(x, y, _pieces[i].Width * scale, line.Height) };
                _pieces[i] = piece;
                if (piece.Picture is { } picture)
                {
                    var height = piece.Width * scale * picture.Size.Y / picture.Size.X;
                    _pictures.Add(new(picture, SKRect.Create(x, baseline - height * 0.82f, piece.Width * scale, height)));
                }
                if (piece.Marks.Underlined)
                    _underlines.Add((SKRect.Create(x, baseline + piece.Size * scale * 0.1f, piece.InkWidth * scale, MathF.Max(0.5f, piece.Size * scale * 0.06f)), piece.Marks.Color));
                x += piece.Width * scale;
            }
            line.Baseline = baseline;
            y += line.Height;
        }
        BuildRuns(scale);
    }

    /// <summary>One blob for each colour, so that a text costs few calls however it is cut.</summary>
    private void BuildRuns(float scale)
    {
        foreach (var color in _pieces.Where(piece => piece.Glyphs.Length > 0).GroupBy(piece => piece.Marks.Color))
        {
            using var builder = new SKTextBlobBuilder();
            var isEmpty = true;
            foreach (var line in _lines)
            {
                for (var i = line.First; i < line.End; i++)
                {
                    var piece = _pieces[i];
                    if (piece.Glyphs.Length == 0 || piece.Marks.Color != color.Key) continue;
                    using var font = new SKFont(piece.Face.Skia, piece.Size * scale) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
                    var places = new SKPoint[piece.Glyphs.Length];
                    for (var g = 0; g < places.Length; g++) places[g] = new(piece.Box.Left + piece.Offsets[g].X * scale, line.Baseline + piece.Offsets[g].Y * scale);
                    builder.AddPositionedRun(piece.Glyphs, font, places);
                    isEmpty = false;
                }
            }
            if (!isEmpty && builder.Build() is { } blob) _runs.Add(new(blob, color.Key));
        }
    }

    internal sealed record Run(SKTextBlob Blob, Color? Color);

    internal sealed record PlacedPicture(Picture Picture, SKRect Box);

    /// <summary>A word, or a part of one, in one font and look. Widths are those of the style's own size.</summary>
    private readonly record struct Piece()
    {
        public int Start { get; init; }
        public int Length { get; init; }
        public Typeface Face { get; init; } = null!;
        public float Size { get; init; }
        public TextMarks Marks { get; init; }
        public bool IsBreak { get; init; }
        public bool CanBreakAfter { get; init; }
        public Picture? Picture { get; init; }
        public ushort[] Glyphs { get; init; } = [];
        public SKPoint[] Offsets { get; init; } = [];
        public int[] Clusters { get; init; } = [];

        /// <summary>Spaces at its end, which don't count when the line ends there.</summary>
        public int Space { get; init; }

        public float Width { get; init; }
        public float InkWidth { get; init; }
        public float Scale { get; init; }
        public SKRect Box { get; init; }

        public float OffsetOf(int letter)
        {
            for (var i = 0; i < Clusters.Length; i++)
                if (Clusters[i] >= letter) return Offsets[i].X;
            return letter == 0 ? 0 : Width;
        }
    }

    private sealed class Line
    {
        public int First, End;
        public float Width, Height, Ascent, Left, Top, Baseline;
        public bool BreaksWord;
    }
}

/// <summary>Pictures that stand among letters. The game fills in which ones there are.</summary>
public class TextSprites
{
    /// <summary>For <c>&lt;sprite=NAME&gt;</c>.</summary>
    public virtual Picture? FindSprite(string name) => null;

    /// <summary>For letters that are shown as one picture: the picture, and how many UTF-16 units it stands for.</summary>
    public virtual (Picture? Picture, int Length) FindEmoji(string text, int at) => default;
}
