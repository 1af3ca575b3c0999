namespace QV;

public interface ITableDataSourceAdditions
{
    /// <summary>The spacing after that section, instead of the table's own.</summary>
    float SpacingForSection(TableRect tableRect, int section);
}
