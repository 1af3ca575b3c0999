namespace QV;

/// <summary>A section of the inbox, whose screens share one bar.</summary>
public abstract class InboxPlaceModel(Scene scene) : PlaceModel(scene, "MESSAGES_FRIENDS_BAR", NavigationBarLayout.SegmentedBar);
