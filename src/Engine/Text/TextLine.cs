namespace Vantorial.Engine;

/// <summary>A line of text. Coordinates start at the upper left corner of the text's box, Y down.</summary>
internal sealed class TextLine
{
    /// <summary>The index of the first letter in the text.</summary>
    public int First { get; init; }

    public int End { get; set; }

    /// <summary>The width without trailing spaces.</summary>
    public float Width { get; set; }

    public float Height { get; init; }

    /// <summary>The distance from the top to the baseline.</summary>
    public float Ascent { get; init; }

    /// <summary>Whether the line ends within a word that was too long.</summary>
    public bool BreaksWord { get; init; }

    public bool HasEllipsis { get; set; }
    public float Left { get; set; }
    public float Top { get; set; }
    public float Baseline => Top + Ascent;
    public float Bottom => Top + Height;
}
