namespace Vantorial.Engine;

/// <summary>What one can put a cursor before and behind. Measures are those of the style's own size.</summary>
internal readonly record struct Letter
{
    /// <summary>UTF-16 units into the text without its markup.</summary>
    public int Start { get; init; }

    public int End { get; init; }

    /// <summary>Its glyphs lie together, in the order in which they stand on paper.</summary>
    public int FirstGlyph { get; init; }

    public int GlyphEnd { get; init; }
    public float Advance { get; init; }

    /// <summary>Its place among the text's looks.</summary>
    public int Look { get; init; }

    public LetterKind Kind { get; init; }

    /// <summary>A line may end behind it.</summary>
    public bool EndsWord { get; init; }

    /// <summary>Its reading order: from right to left if odd.</summary>
    public byte Level { get; init; }

    public bool IsBackwards => Level % 2 == 1;
}
