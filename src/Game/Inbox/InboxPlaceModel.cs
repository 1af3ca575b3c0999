namespace QV;

/// <summary>A section of the inbox, whose screens share one bar.</summary>
public abstract class InboxPlaceModel(Scene scene, InboxSegmentedBar section) : PlaceModel(scene, "MESSAGES_FRIENDS_BAR", NavigationBarLayout.SegmentedBar)
{
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Inbox;
    public InboxSegmentedBar Section => section;
}
