namespace QV;

[Place("FriendManagement")]
public sealed class FriendManagementModel() : InboxPlaceModel(Scene.FriendManagement, InboxSegmentedBar.Friends);
