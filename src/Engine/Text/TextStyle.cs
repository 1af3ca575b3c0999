namespace Vantorial.Engine;

/// <summary>The formatting of a text. Equal styles result in equal layouts.</summary>
public readonly record struct TextStyle()
{
    public FontFace Face { get; init; } = FontFace.Condensed;

    /// <summary>From 300 to 800.</summary>
    public int Weight { get; init; } = 600;

    public bool Italic { get; init; }
    public float Size { get; init; } = 11;

    /// <summary>If above 0, the font size is reduced down to this value until the text fits.</summary>
    public float SmallestSize { get; init; }

    /// <summary>The distance between baselines, relative to the font's own line height.</summary>
    public float LineHeight { get; init; } = 1;

    public float LetterSpacing { get; init; }
    public LayoutAlign Align { get; init; } = LayoutAlign.Middle;
    public bool Wraps { get; init; } = true;
    public TextOverflow Overflow { get; init; }

    /// <summary>Whether markup is interpreted. Turn it off for text written by players.</summary>
    public bool Rich { get; init; } = true;
}
