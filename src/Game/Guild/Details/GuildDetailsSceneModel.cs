using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;

namespace QV;

/// <summary>The profile of a guild. Its members are fetched from the server.</summary>
public sealed class GuildDetailsSceneModel : SceneModel
{
    private ThriftServer.ResponseWithErrors<GuildSearchResponse>? _guildSearchResponse;
    private ThriftServer.Response<GuildMembersListResponse>? _membersResponse;

    /// <param name="fetch">Whether to fetch the members. A guild that is looked up by name has no id yet.</param>
    private GuildDetailsSceneModel(GuildInfo info, List<SocialBasicInfo> members, bool fetch = true)
    {
        (GuildInfo, GuildMembers) = (info, members);
        if (fetch && info.GuildId != "") ReloadMembers();
    }

    /// <summary>The groups of buttons that the screen offers.</summary>
    [Flags]
    public enum ButtonLayouts { None = 0, Join = 1, Leave = 2, Edit = 4, Invitation = 8, Share = 16 }

    /// <summary>The sections that the screen may show in addition to the members.</summary>
    [Flags]
    public enum SectionLayouts { Default = 0, JoinRequests = 1, InviteMembers = 2 }

    public GuildInfo GuildInfo { get; private set; }
    public List<SocialBasicInfo> GuildMembers { get; private set; }
    public List<InboxGuildApplication> JoinApplications { get; private set; } = [];
    public ButtonLayouts ButtonLayout { get; private set; }
    public SectionLayouts SectionLayout { get; private set; }
    public bool IsYourGuild { get; private init; }

    /// <summary>Whether the player has applied here. The button still says so after a look at a member.</summary>
    public bool HasApplied { get; set; }

    /// <summary>Whether the guild no longer exists. The screen has nothing to show then.</summary>
    public bool IsGone { get; private set; }

    public override Scene Scene => Scene.GuildDetails;
    public override string Title => $"{GuildDetailsSceneController.GUILD_DETAILS_NAV_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "GUILD_DETAILS";
    public override string AnalyticsDetails => GuildInfo.GuildId;

    private static Player? Player => ProfileManager.Player;
    private static GuildSettings Settings => ConfigManager.Data.GuildSettings;

    /// <param name="fetch">False for a sample that the server doesn't know.</param>
    public static GuildDetailsSceneModel ViewYourGuild(bool fetch = true)
    {
        var model = new GuildDetailsSceneModel(Player!.GuildInfo!, [], fetch) { IsYourGuild = true };
        model.ReloadYourGuildInfo();
        return model;
    }

    /// <param name="fromInvite">Whether the player has an invitation to this guild. The screen then offers to answer it.</param>
    public static GuildDetailsSceneModel ViewPublicGuild(GuildInfo info, List<SocialBasicInfo> members, bool fromInvite) =>
        IsYours(info) ? ViewYourGuild() : new(info, members) { ButtonLayout = fromInvite ? ButtonLayouts.Invitation : JoinLayout(info) };

    /// <summary>Looks the guild up by its name.</summary>
    public static GuildDetailsSceneModel ViewPublicGuild(string guildName) =>
        Player is { InGuild: true } player && player.GuildInfo!.Display.Equals(guildName, StringComparison.OrdinalIgnoreCase)
            ? ViewYourGuild()
            : new(NewGuild(guildName), []) { _guildSearchResponse = ThriftServer.Instance.SendWithErrors(new GuildSearchRequest(guildName)) };

    public static GuildDetailsSceneModel ViewLeaderboardGuild(GuildInfo info, List<SocialBasicInfo> members) =>
        ViewPublicGuild(info, members, fromInvite: false);

    [Place("GuildDetails")]
    public static SceneModel Open(string name) =>
        name != "" ? ViewPublicGuild(name) : Player is { InGuild: true } ? ViewYourGuild() : new GuildLandingSceneModel();

    /// <summary>Creates a guild that exists only on this device.</summary>
    internal static GuildInfo NewGuild(string display = "") =>
        new("", DateTimeUTC.Epoc, display, "", "", GuildJoinType.AutoJoin, 0, "", Settings.NoEmblemId, Settings.DefaultFrameAssetId, [], []);

    /// <summary>The own guild disappears from the history when the player has left it.</summary>
    public override bool IsOver => IsYourGuild && !IsYours(GuildInfo);

    /// <summary>The page for strangers disappears from the history when the guild has accepted the player.</summary>
    public override bool IsViewable() => base.IsViewable() && (IsYourGuild || !IsYours(GuildInfo));

    /// <summary>Updates the player's own guild, and what the player may do in it.</summary>
    public void ReloadYourGuildInfo()
    {
        if (!IsYourGuild || Player is not { InGuild: true } player) return;
        TakePlayersGuild();
        var type = player.GuildBasicInfo!.MemberType;
        ButtonLayout = ButtonLayouts.Leave | ButtonLayouts.Share | (type == Settings.GuildLeaderType ? ButtonLayouts.Edit : ButtonLayouts.None);
        SectionLayout = GuildUtils.IsOfficer(Settings, type) ? SectionLayouts.JoinRequests | SectionLayouts.InviteMembers : SectionLayouts.Default;
    }

    public void ReloadMembers() => _membersResponse = ThriftServer.Instance.Send(new GuildMembersListRequest(GuildInfo.GuildId));

    /// <summary>Takes the server's responses as they arrive. Returns whether one is still missing.</summary>
    public bool WaitResponses() => WaitGuildSearchResponse() || WaitMembersResponse();

    internal void TakePlayersGuild() =>
        (GuildInfo, GuildMembers, JoinApplications) = (Player!.GuildInfo!, [.. Player.GuildMembers ?? []], [.. Player.InboxGuildApplications ?? []]);

    private static bool IsYours(GuildInfo info) => Player is { InGuild: true } player && player.GuildInfo!.GuildId == info.GuildId;

    /// <summary>Members of other guilds have to leave theirs first.</summary>
    private static ButtonLayouts JoinLayout(GuildInfo info) =>
        Player is { InGuild: false } && info.JoinType != GuildJoinType.InviteOnly ? ButtonLayouts.Join : ButtonLayouts.None;

    private bool WaitGuildSearchResponse()
    {
        if (_guildSearchResponse is not { } search) return false;
        if (!search.Done) return true;
        _guildSearchResponse = null;
        if (search.Payload?.Guild is { } found)
        {
            (GuildInfo, ButtonLayout) = (found, JoinLayout(found));
            ReloadMembers();
            return true;
        }
        IsGone = true;
        if (search.Error is null or { ErrorReason: ErrorReason.Guild_NotFound }) GuildErrors.ShowNotFound(GuildInfo.Display);
        else ErrorPopup.Refused(search.Error.PlayerText);
        return false;
    }

    private bool WaitMembersResponse()
    {
        if (_membersResponse is not { } fetch) return false;
        if (!fetch.Done) return true;
        _membersResponse = null;
        if (fetch.Payload is not { } payload) IsGone = !IsYourGuild;
        else
        {
            GuildMembers = payload.Members;
            GuildInfo.MemberCount = payload.Members.Count;
            if (IsYourGuild) JoinApplications = [.. Player?.InboxGuildApplications ?? []];
        }
        return false;
    }
}
