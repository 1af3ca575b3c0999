/*
 * Turns a string into letters, each a cluster of UTF-16 units with its glyphs, advance, look and
 * direction, which `TextLayout` then breaks and places. The constructor fills `Text`, `_clean` and
 * `_levels` first, since all later steps index into them, then handles the spans from left to
 * right. Pictures and gaps become letters directly. `Shape` cuts other spans into runs of one font
 * and level, `ShapeRun` shapes them and `AddLetter` stores the glyphs. All paths end in `Add`,
 * which sets the look and level.
 */
using System.Globalization;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Vantorial.Engine;

/// <summary>A text after shaping and before line breaking. It can be laid out in boxes of any size.</summary>
internal sealed class ShapedText
{
    /// <summary>The maximum length in UTF-16 units. The rest is cut off.</summary>
    private const int Longest = 20_000;

    /// <summary>The maximum number of combining marks per letter. More would cover the lines above.</summary>
    private const int MaxMarks = 4;

    /// <summary>
    /// Replaces the style's weight in bold spans and isn't added to it.
    /// </summary>
    private const int BoldWeight = 800;

    /// <summary>Ligatures are disabled if there is letter spacing.</summary>
    private static readonly Feature[] Apart = [Feature.Parse("-liga"), Feature.Parse("-clig")];

    private static readonly Feature[] AsUsual = [];

    private readonly Fonts _fonts;
    private readonly TextSprites? _sprites;
    private readonly string _clean;
    /// <summary>
    /// One level per UTF-16 unit, odd for right to left. Null makes each level 0.
    /// </summary>
    private readonly byte[]? _levels;

    public TextStyle Style { get; }

    /// <summary>The text without markup.</summary>
    public string Text { get; }

    /// <summary>
    /// In logical order, which the binary search in `TextLayout` depends on. Letters point into
    /// `Looks` by index and into `Glyphs` by range.
    /// </summary>
    public List<Letter> Letters { get; } = [];
    /// <summary>
    /// Never empty after construction, because an empty line takes its height from the last entry.
    /// </summary>
    public List<LetterLook> Looks { get; } = [];
    public List<ushort> Glyphs { get; } = [];

    /// <summary>The offset of each glyph from the start of its letter on the baseline, Y down.</summary>
    public List<SKPoint> Offsets { get; } = [];

    public bool IsMixed => _levels is not null;

    public ShapedText(Fonts fonts, string text, TextStyle style, TextSprites? sprites)
    {
        (_fonts, _sprites, Style) = (fonts, sprites, style);
        // The cut comes before parsing, so markup counts towards the limit.
        if (text.Length > Longest) text = text[..Longest];
        var spans = style.Rich ? RichText.Parse(text, style.Size, sprites) : [new(text, new TextMarks { Size = style.Size })];
        Text = spans.Count == 1 ? spans[0].Text : string.Concat(spans.Select(span => span.Text));
        _clean = Clean(Text);
        // Read from `Text`, because `Clean` has removed the characters that control direction.
        _levels = ReadingOrder.LevelsOf(Text);

        using var buffer = new Buffer();
        var start = 0;
        foreach (var span in spans)
        {
            // Spans lie end to end in `Text`: lengths 3 and 2 give the ranges 0–3 and 3–5.
            var end = start + span.Text.Length;
            if (span.Picture is { } picture) AddPicture(picture, span.Marks, start, end);
            else if (span.Gap > 0) Add(new() { Start = start, End = end, Advance = span.Gap }, Find(span.Marks), span.Marks);
            else Shape(buffer, span.Marks, start, end);
            start = end;
        }
        // An empty text has the height of one line.
        if (Looks.Count == 0) Looks.Add(new(Find(default), style.Size, default, null));
    }

    private Typeface Find(TextMarks marks) =>
        _fonts.Find(Style.Face, marks.Bold ? BoldWeight : Style.Weight, Style.Italic || marks.Italic);

    private byte LevelAt(int index) => _levels is null ? (byte)0 : _levels[index];

    /// <summary>Splits the span at changes of font or direction, and at pictures.</summary>
    private void Shape(Buffer buffer, TextMarks marks, int start, int end)
    {
        var preferred = Find(marks);
        var (from, face) = (start, preferred);
        // The units between `from` and `position` are a pending run with one font and one level.
        // Whatever adds a letter itself must flush that run first, or the letters get out of
        // order.
        for (var position = start; position < end;)
        {
            if (_sprites?.FindEmoji(Text, position) is ({ } emoji, var taken))
            {
                Flush(position);
                // The end is limited to the span, so that the next span doesn't cover the same
                // units again.
                AddPicture(emoji, marks, position, from = Math.Min(position + taken, end));
                position = from;
                continue;
            }
            // A cluster is kept whole within its span. `\r\n` counts as one cluster and so gives
            // one line break, not two.
            var length = Math.Min(StringInfo.GetNextTextElementLength(Text, position), end - position);
            if (Text[position] is '\n' or '\r' or '\u2028' or '\u2029')
            {
                Flush(position);
                Add(new() { Start = position, End = position + length, Kind = LetterKind.Break }, preferred, marks);
                from = position += length;
                continue;
            }
            var needed = FaceFor(preferred, position, length);
            if (needed != face || (position > from && LevelAt(position) != LevelAt(from))) Flush(position);
            face = needed;
            position += length;
        }
        Flush(end);

        void Flush(int to)
        {
            if (to > from) ShapeRun(buffer, face, marks, from, to);
            from = to;
        }
    }

    private Typeface FaceFor(Typeface preferred, int at, int length)
    {
        // Invisible characters don't need a font of their own; the shaper replaces missing spaces.
        var showsNothing =
            CharUnicodeInfo.GetUnicodeCategory(_clean, at) is UnicodeCategory.Format or UnicodeCategory.Surrogate or UnicodeCategory.SpaceSeparator;
        return showsNothing ? preferred : _fonts.ForLetter(preferred, Style.Weight, _clean.AsSpan(at, length));
    }

    private void ShapeRun(Buffer buffer, Typeface face, TextMarks marks, int from, int to)
    {
        var isBackwards = LevelAt(from) % 2 == 1;
        buffer.ClearContents();
        // Passing the whole text with a range gives the shaper the neighbouring characters as
        // context, and makes `Cluster` an index into the whole text.
        buffer.AddUtf16(_clean, from, to - from);
        buffer.GuessSegmentProperties();
        // Set after the guess, so that the level decides and not the script.
        buffer.Direction = isBackwards ? Direction.RightToLeft : Direction.LeftToRight;
        face.Shaper.Shape(buffer, Style.LetterSpacing == 0 ? AsUsual : Apart);

        // The shaper returns glyphs in visual order; letters are stored in logical order.
        var glyphs = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var step = isBackwards ? -1 : 1;
        for (var position = isBackwards ? glyphs.Length - 1 : 0; position >= 0 && position < glyphs.Length;)
        {
            var (first, start) = (position, glyphs[position].Cluster);
            while (position >= 0 && position < glyphs.Length && glyphs[position].Cluster == start) position += step;
            // A letter ends where the next cluster starts, the last one at `to`. Clusters 0, 1 and
            // 3 in a run up to 4 give 0–1, 1–3 (a ligature) and 3–4.
            var end = position >= 0 && position < glyphs.Length ? (int)glyphs[position].Cluster : to;
            // Walking backwards from glyph 4 and stopping at 2 gives glyphs 3 and 4, still in
            // visual order.
            var (leftmost, count) = isBackwards ? (position + 1, first - position) : (first, position - first);
            AddLetter(face, marks, (int)start, end, glyphs.Slice(leftmost, count), places.Slice(leftmost, count));
        }
    }

    private void AddLetter(Typeface face, TextMarks marks, int start, int end,
        ReadOnlySpan<GlyphInfo> glyphs, ReadOnlySpan<GlyphPosition> places)
    {
        var unit = marks.Size / Typeface.ShapingSize;
        var (first, x) = (Glyphs.Count, 0f);
        for (var i = 0; i < glyphs.Length; i++)
        {
            Glyphs.Add((ushort)glyphs[i].Codepoint);
            // The shaper's Y axis points up, hence the minus sign.
            Offsets.Add(new(x + places[i].XOffset * unit, -places[i].YOffset * unit));
            x += places[i].XAdvance * unit;
        }
        // Letters without an advance get no letter spacing. The kind is read from `_clean`, so a
        // tab counts as a space.
        Add(new()
        {
            Start = start,
            End = end,
            FirstGlyph = first,
            GlyphEnd = Glyphs.Count,
            Advance = x > 0 ? x + Style.LetterSpacing : x,
            Kind = _clean[start] == ' ' ? LetterKind.Space : LetterKind.Ink,
            EndsWord = EndsWord(start, end),
        }, face, marks);
    }

    private void AddPicture(Picture picture, TextMarks marks, int start, int end)
    {
        var face = Find(marks);
        // At size 20, a face height of 1.2 and a picture of 64 × 32, the height is 20 × 1.2 × 0.9
        // = 21.6 and the width 43.2.
        var width = marks.Size * face.Height * TextLayout.PictureHeight * picture.Size.X / picture.Size.Y;
        Add(new() { Start = start, End = end, Advance = width, EndsWord = true }, face, marks, picture);
    }

    private void Add(Letter letter, Typeface face, TextMarks marks, Picture? picture = null)
    {
        var letterLook = new LetterLook(face, marks.Size, marks, picture);
        // Compares with the last look only, so looks A, B, A take three entries, and neighbours
        // with equal looks share an index.
        if (Looks.Count == 0 || Looks[^1] != letterLook) Looks.Add(letterLook);
        Letters.Add(letter with { Look = Looks.Count - 1, Level = LevelAt(letter.Start) });
    }

    /// <summary>
    /// Lines break after spaces, and after hyphens unless only one or two letters would stay behind. Scripts without spaces break
    /// anywhere except next to punctuation.
    /// </summary>
    private bool EndsWord(int start, int end)
    {
        var letter = Text[end - 1];
        if (letter is ' ' or '\t' or '\u200b') return true;
        if (end == Text.Length) return false;
        var next = Text[end];
        // The hyphen in "re-do" is at index 2, so the line can't break there; in "well-known" it
        // can.
        if (letter is '-' && (start < 3 || !char.IsLetter(Text[start - 2]) || !char.IsLetter(Text[start - 3]))) return false;
        if (letter is '-' or '–' or '—') return start > 0 && char.IsLetter(Text[start - 1]) && char.IsLetter(next);
        return (IsIdeograph(Text[start]) || IsIdeograph(next)) && !IsOpeningCharacter(letter) && !IsClosingCharacter(next);
    }

    private static bool IsOpeningCharacter(char letter) =>
        CharUnicodeInfo.GetUnicodeCategory(letter) is UnicodeCategory.OpenPunctuation or UnicodeCategory.InitialQuotePunctuation;

    private static bool IsClosingCharacter(char letter) => letter is ' ' or 'ー' or '々' || CharUnicodeInfo.GetUnicodeCategory(letter) is
        UnicodeCategory.ClosePunctuation or UnicodeCategory.FinalQuotePunctuation or UnicodeCategory.OtherPunctuation;

    /// <summary>
    /// The last range holds the high surrogates of U+20000 to U+2FFFF, so it matches only the first
    /// unit of a pair.
    /// </summary>
    private static bool IsIdeograph(char letter) => letter
        is >= '\u2e80' and <= '\ua4cf' or >= '\uf900' and <= '\ufaff' or >= '\uff01' and <= '\uffdc' or >= '\ud840' and <= '\ud87f';

    /// <summary>
    /// Replaces control characters and excessive combining marks with invisible characters. The length stays the same,
    /// so that indices remain valid.
    /// </summary>
    private static string Clean(string text)
    {
        char[]? clean = null;
        var marks = 0;
        for (var i = 0; i < text.Length; i++)
        {
            var letter = text[i];
            // Counts marks in a row; anything else resets it. Of six marks, the fifth and sixth
            // are replaced.
            marks = letter >= '\u0300' && IsMark(letter) ? marks + 1 : 0;
            var shown = letter switch
            {
                >= ' ' and <= '~' => letter,
                '\t' => ' ',
                _ when char.IsControl(letter) || OverridesDirection(letter) => '\u200b',
                // An invisible combining character.
                _ when marks > MaxMarks => '\u034f',
                _ => letter,
            };
            // Copies the text only at the first change.
            if (shown != letter) (clean ??= text.ToCharArray())[i] = shown;
        }
        return clean is null ? text : new(clean);
    }

    private static bool IsMark(char letter) =>
        CharUnicodeInfo.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

    private static bool OverridesDirection(char letter) => letter is >= '\u202a' and <= '\u202e' or >= '\u2066' and <= '\u2069';
}
