namespace Vantorial.Engine;

/// <summary>Some letters in a row. Places are units from the upper left of the text's box, Y down.</summary>
internal sealed class TextLine
{
    /// <summary>Among the text's letters.</summary>
    public int First { get; init; }

    public int End { get; set; }

    /// <summary>Without the spaces at its end.</summary>
    public float Width { get; set; }

    public float Height { get; init; }

    /// <summary>From its top to the line on which the letters stand.</summary>
    public float Ascent { get; init; }

    /// <summary>It ends within a word, which was too long.</summary>
    public bool CutsWord { get; init; }

    public bool HasEllipsis { get; set; }
    public float Left { get; set; }
    public float Top { get; set; }
    public float Baseline => Top + Ascent;
    public float Bottom => Top + Height;
}
