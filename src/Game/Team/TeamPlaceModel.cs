namespace QV;

/// <summary>A section of the team's screens, which share one bar.</summary>
public abstract class TeamPlaceModel(Scene scene, TeamSegmentedBar section) : PlaceModel(scene, "TEAMS_HEROES_INVENTORY_BAR", NavigationBarLayout.SegmentedBar)
{
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Team;
    public TeamSegmentedBar Section => section;
}
