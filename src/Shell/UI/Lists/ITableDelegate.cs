namespace QV;

public interface ITableDelegate
{
    /// <summary>Called when rows were added or removed, or headers have moved.</summary>
    void LayoutDidChange(TableRect tableRect);
}
