namespace QV;

[Place("MessageCenter")]
public sealed class MessageCenterSceneModel() : InboxPlaceModel(Scene.MessageCenter, InboxSegmentedBar.Messages);
