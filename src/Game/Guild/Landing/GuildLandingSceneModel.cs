namespace QV;

/// <summary>The first screen of the guild tab for players without a guild.</summary>
public sealed class GuildLandingSceneModel() : PlaceModel(Scene.GuildLanding, "GUILD_LANDING")
{
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Guild;
    public override string Title => $"{GuildLandingSceneController.GUILD_LANDING_TITLE}";

    [Place("GuildLanding"), Place("GuildChat")]
    public static SceneModel Open(string _) => ProfileManager.Player is { InGuild: true } ? new GuildChatSceneModel() : new GuildLandingSceneModel();

    /// <summary>A player whose application is accepted meanwhile gets to the guild's chat.</summary>
    public override bool IsViewable() => base.IsViewable() && ProfileManager.Player is not { InGuild: true };

    public override SceneModel? Successor => GuildChatSceneModel.OfNewMember;
}
