using Vantorial.Engine;

namespace QV;

/// <summary>Settings for a table that is made later: whoever makes it copies them.</summary>
public sealed class TableRectMarginsGuide : Component
{
    [Set] public float LeftMargin { get; set; }
    [Set] public float RightMargin { get; set; }
    [Set] public float TopMargin { get; set; }
    [Set] public float BottomMargin { get; set; }
    [Set] public float SectionSpacing { get; set; }
    [Set] public float ItemSpacing { get; set; }
    [Set] public float LineSpacing { get; set; }
    [Set] public bool StickyHeaders { get; set; }
}
