namespace QV;

/// <summary>All teams of the group in a list. Choosing one turns to its page.</summary>
public sealed class TeamSelectionModalModel(PagingIndicator pagingIndicator) : SceneModel
{
    public PagingIndicator PagingIndicator => pagingIndicator;
    public override Scene Scene => Scene.TeamSelectionModal;
    public override bool IsModal => true;
}
