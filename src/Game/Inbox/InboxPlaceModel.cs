namespace QV;

/// <summary>The base of the inbox screens, which share one navigation bar.</summary>
public abstract class InboxPlaceModel(Scene scene, InboxSegmentedBar section) : PlaceModel(scene, "MESSAGES_FRIENDS_BAR", NavigationBarLayout.SegmentedBar)
{
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Inbox;
    public InboxSegmentedBar Section => section;
}
