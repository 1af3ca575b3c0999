namespace Vantorial.Engine;

/// <summary>A grapheme cluster with its glyphs. Measures are for the font size of the style.</summary>
internal readonly record struct Letter
{
    /// <summary>In UTF-16 units of the text without markup.</summary>
    public int Start { get; init; }

    public int End { get; init; }

    /// <summary>The glyphs are contiguous, in visual order.</summary>
    public int FirstGlyph { get; init; }

    public int GlyphEnd { get; init; }
    public float Advance { get; init; }

    /// <summary>The index in <see cref="ShapedText.Looks"/>.</summary>
    public int Look { get; init; }

    public LetterKind Kind { get; init; }

    /// <summary>Whether a line can end after this letter.</summary>
    public bool EndsWord { get; init; }

    /// <summary>The bidi embedding level. Odd levels are right-to-left.</summary>
    public byte Level { get; init; }

    public bool IsBackwards => Level % 2 == 1;
}
