namespace QV;

/// <summary>A section of the team's screens, which share one bar.</summary>
public abstract class TeamPlaceModel(Scene scene) : PlaceModel(scene, "TEAMS_HEROES_INVENTORY_BAR", NavigationBarLayout.SegmentedBar);
