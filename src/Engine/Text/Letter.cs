namespace Vantorial.Engine;

/// <summary>What one can put a cursor before and behind. Measures are those of the style's own size.</summary>
/// <param name="Start">UTF-16 units into the text without its markup.</param>
/// <param name="Glyph">The first of its glyphs.</param>
/// <param name="Look">Its place among the text's looks.</param>
/// <param name="EndsWord">Whether a line may end behind it.</param>
/// <param name="Level">Its reading order: from right to left if odd.</param>
internal readonly record struct Letter(int Start, int Length, int Glyph, int GlyphCount, float Advance, int Look, LetterKind Kind, bool EndsWord, byte Level)
{
    public int End => Start + Length;
    public bool IsBackwards => Level % 2 == 1;
}

internal enum LetterKind
{
    Ink,
    Space,

    /// <summary>The line ends here.</summary>
    Break,
}

/// <summary>What neighbouring letters share.</summary>
internal readonly record struct LetterLook(Typeface Face, float Size, TextMarks Marks, Picture? Picture);
