namespace QV;

public sealed class GuildLandingSceneModel() : PlaceModel(Scene.GuildLanding, "GUILD_LANDING")
{
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Guild;
    public override string Title => $"{PlaceholderTitles.Guild}";
}
