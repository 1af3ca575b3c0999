using QV.Profile;
using QV.Protocol.Guild;

namespace QV;

/// <summary>The form for a new guild, or for the guild that the player leads.</summary>
public sealed class GuildCreateEditSceneModel : SceneModel
{
    /// <param name="info">The guild to edit. The form works on a copy.</param>
    public GuildCreateEditSceneModel(GuildInfo? info, bool isCreate)
    {
        IsCreate = isCreate;
        if (info is null)
        {
            GuildInfo = GuildDetailsSceneModel.NewGuild();
            if (ConfigManager.Data.GuildJoinTypeDisplays.Values.MinBy(static display => display.DisplayOrder) is { } first)
                GuildInfo.JoinType = first.GuildJoinType;
        }
        else GuildInfo = info.CopySelf();
    }

    public GuildInfo GuildInfo { get; }
    public bool IsCreate { get; }

    // What the server has refused because another guild uses it.
    public string LastUsedInvalidDisplay { get; set; } = "";
    public string LastUsedInvalidTag { get; set; } = "";

    public override Scene Scene => Scene.GuildCreateEdit;
    public override string Title => $"{(IsCreate ? GuildCreateEditSceneController.GUILD_CREATE_TITLE2 : GuildCreateEditSceneController.GUILD_CREATE_TITLE)}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => IsCreate ? "GUILD_CREATE" : "GUILD_EDIT";
    public override string AnalyticsDetails => GuildInfo.GuildId;

    private static Player? Player => ProfileManager.Player;
    private static bool IsLeader => Player is { InGuild: true } player && player.GuildBasicInfo!.MemberType == ConfigManager.Data.GuildSettings.GuildLeaderType;

    [Place("GuildCreate")]
    public static SceneModel Create(string _) =>
        Player is { InGuild: true } ? new GuildChatSceneModel()
        : Player is { UnlockedCreateGuild: true } ? new GuildCreateEditSceneModel(null, isCreate: true)
        : new GuildLandingSceneModel();

    [Place("GuildEdit")]
    public static SceneModel Edit(string _) => IsLeader ? new GuildCreateEditSceneModel(Player!.GuildInfo, isCreate: false) : GuildLandingSceneModel.Open("");

    public static GuildEditRequest EditRequest(GuildInfo guild) => new()
    {
        Display = guild.Display, DisplayTag = guild.DisplayTag, Description = guild.Description, JoinType = guild.JoinType,
        LocationId = guild.LocationId, GuildEmblemId = guild.GuildEmblemId, Announcement = guild.Announcement ?? "",
    };

    public override bool IsOver => IsCreate ? Player is { InGuild: true } : !IsLeader;

    public override SceneModel? Successor => IsCreate ? GuildChatSceneModel.OfNewMember : null;
}
