namespace QV;

public interface IAnimationDataSourceAdditions
{
    /// <summary>The spacing after that section, instead of the table's own.</summary>
    float SpacingForSection(AnimationDataSource source, TableRect table, int section);
}
