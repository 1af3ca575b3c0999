using Vantorial.Engine;

namespace QV;

/// <summary>Margins for the table beside it, which the configuration sets.</summary>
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

    public void CopyTo(TableRect table)
    {
        table.LeftMargin = LeftMargin;
        table.RightMargin = RightMargin;
        table.TopMargin = TopMargin;
        table.BottomMargin = BottomMargin;
        (table.SectionSpacing, table.ItemSpacing, table.LineSpacing) = (SectionSpacing, ItemSpacing, LineSpacing);
        table.StickyHeaders = StickyHeaders;
    }
}
