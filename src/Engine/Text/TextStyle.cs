namespace Vantorial.Engine;

/// <summary>How a text is set. Two equal styles give equal layouts.</summary>
public readonly record struct TextStyle()
{
    public FontFace Face { get; init; } = FontFace.Condensed;

    /// <summary>300 to 800.</summary>
    public int Weight { get; init; } = 600;

    public bool Italic { get; init; }
    public float Size { get; init; } = 11;

    /// <summary>When above 0, the text shrinks down to this to fit.</summary>
    public float SmallestSize { get; init; }

    /// <summary>From one baseline to the next, as a multiple of the font's own height.</summary>
    public float LineHeight { get; init; } = 1;

    public float LetterSpacing { get; init; }
    public LayoutAlign Align { get; init; } = LayoutAlign.Middle;
    public bool Wraps { get; init; } = true;
    public TextOverflow Overflow { get; init; }

    /// <summary>Whether markup counts. Off for whatever players write.</summary>
    public bool Rich { get; init; } = true;
}
