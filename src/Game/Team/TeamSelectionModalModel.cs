namespace QV;

/// <summary>Lists the teams of a group, where the player can select, copy and reorder them.</summary>
/// <param name="pagingIndicator">That of the screen below, which turns to the selected team.</param>
public sealed class TeamSelectionModalModel(PagingIndicator? pagingIndicator) : SceneModel
{
    public PagingIndicator? PagingIndicator => pagingIndicator;

    // Kept while the player switches groups, so that a team can move to another group.
    public TeamSelectionMode Mode { get; set; } = TeamSelectionMode.ListSelection;

    /// <summary>The team to be copied or moved.</summary>
    public (int Group, int Team)? Source { get; set; }

    /// <summary>The destination.</summary>
    public (int Group, int Team)? Target { get; set; }

    public override Scene Scene => Scene.TeamSelectionModal;
    public override bool IsModal => true;

    /// <inheritdoc cref="TeamSelectionModalModel(PagingIndicator?)"/>
    public static void Open(PagingIndicator pagingIndicator, SceneModel from)
    {
        Analytics.Instance.NavigationButtonPress($"{from.Scene}", from.AnalyticsDetails, $"{Scene.TeamSelectionModal}", "");
        ModalManager.Instance.PushModal(new TeamSelectionModalModel(pagingIndicator));
    }
}
