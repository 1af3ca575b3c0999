namespace QV;

public sealed class GuildChatSceneModel() : PlaceModel(Scene.GuildChat, "GUILD_CHAT");
