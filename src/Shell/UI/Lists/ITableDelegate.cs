namespace QV;

public interface ITableDelegate
{
    /// <summary>Rows came or went, or headers were moved.</summary>
    void LayoutDidChange(TableRect tableRect);
}
