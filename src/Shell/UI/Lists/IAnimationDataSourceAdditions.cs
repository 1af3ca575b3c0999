namespace QV;

public interface IAnimationDataSourceAdditions
{
    /// <summary>After that section, in place of the table's own spacing.</summary>
    float SpacingForSection(AnimationDataSource source, TableRect table, int section);
}
