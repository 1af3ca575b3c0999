namespace QV;

public interface ITableDataSourceAdditions
{
    /// <summary>After that section, in place of the table's own spacing.</summary>
    float SpacingForSection(TableRect tableRect, int section);
}
