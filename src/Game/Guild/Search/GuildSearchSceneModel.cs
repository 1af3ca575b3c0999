using QV.Profile;
using QV.Protocol.Guild;

namespace QV;

/// <summary>The search for a guild, by name or by place.</summary>
public sealed class GuildSearchSceneModel : PlaceModel
{
    /// <param name="fetchImmediate">Whether to request suggestions before the screen opens.</param>
    public GuildSearchSceneModel(bool fetchImmediate) : base(Scene.GuildSearch, "GUILD_SEARCH")
    {
        LocationId = ConfigManager.Data.GuildSettings.AnyLocationId;
        if (fetchImmediate) FetchRecommendations(LocationId);
    }

    public string SearchString { get; set; } = "";
    public string LocationId { get; set; }

    /// <summary>The last request for suggestions.</summary>
    public ThriftServer.Response<GuildSuggestionsResponse>? Response { get; private set; }

    public override string Title => $"{GuildSearchSceneController.GUILD_SEARCH_TITLE}";
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Guild;

    [Place("GuildJoin")]
    public static SceneModel Open(string _) =>
        ProfileManager.Player is { InGuild: true } ? new GuildChatSceneModel()
        : ProfileManager.Player is { UnlockedJoinGuild: true } ? new GuildSearchSceneModel(fetchImmediate: true)
        : new GuildLandingSceneModel();

    /// <summary>For a sample without a server.</summary>
    internal void ShowSuggestions(List<GuildInfo> guilds) =>
        Response = ThriftServer.MockRequest(ThriftServer.Request.For(new GuildSuggestionsRequest("")), new GuildSuggestionsResponse(guilds));

    /// <summary>A player whose application is accepted meanwhile gets to the guild's chat.</summary>
    public override bool IsViewable() => base.IsViewable() && ProfileManager.Player is not { InGuild: true };

    public override SceneModel? Successor => GuildChatSceneModel.OfNewMember;

    public void FetchRecommendations(string newLocationId)
    {
        LocationId = newLocationId;
        var settings = ConfigManager.Data.GuildSettings;
        var isAny = newLocationId == settings.AnyLocationId || newLocationId == settings.UnknownLocationId;
        Response = ThriftServer.Instance.Send(new GuildSuggestionsRequest(isAny ? "" : newLocationId));
    }
}
