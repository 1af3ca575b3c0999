namespace QV;

public sealed class GuildChatSceneModel() : PlaceModel(Scene.GuildChat, "GUILD_CHAT")
{
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Guild;
    public override string Title => $"{PlaceholderTitles.Guild}";
}
