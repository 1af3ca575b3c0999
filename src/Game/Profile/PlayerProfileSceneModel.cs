using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>The profile of a player. Profiles of others are fetched from the server.</summary>
public sealed class PlayerProfileSceneModel : SceneModel
{
    private ThriftServer.Response<ProfileFetchResponse>? _response;
    private ThriftServer.Response<SearchPlayerResponse>? _searchResponse;

    private PlayerProfileSceneModel() { }

    private PlayerProfileSceneModel(string gamerId)
    {
        GamerId = gamerId;
        if (gamerId == OwnGamerId) Player = ProfileManager.Player;
        else Refresh();
    }

    /// <summary>Null until the server has answered, and if the player is gone.</summary>
    public Player? Player { get; private set; }

    /// <summary>Null while a player is searched by name.</summary>
    public string? GamerId { get; private set; }

    /// <summary>What the previous screen knew about the player.</summary>
    public SocialBasicInfo? SocialBasicInfo { get; private set; }

    /// <summary>The friend request from which the profile was opened. The screen then offers to answer it.</summary>
    public InboxFriendRequest? FriendRequest { get; private init; }

    /// <summary>Whether the player has applied to the guild. The screen then offers to answer.</summary>
    public bool IsGuildJoinRequest { get; private init; }

    /// <summary>False if the profile was opened from the player's guild.</summary>
    public bool ShowViewGuildButton { get; set; } = true;

    /// <summary>Whether the player has sent a friend request from here. The button still says so after a look at another page.</summary>
    public bool HasSentFriendRequest { get; set; }

    /// <summary>The same for an invitation to the guild.</summary>
    public bool HasSentGuildInvite { get; set; }

    /// <summary>The selected page of the featured heroes.</summary>
    public int FeaturedHeroIndex { get; set; }

    public int TeamGroupIndex { get; set; }
    public int TeamIndex { get; set; }

    /// <summary>Whether the screen has yet to select the first team.</summary>
    public bool IsFirstSetup { get; set; } = true;

    public bool IsYou => GamerId is not null && GamerId == OwnGamerId;

    public override Scene Scene => Scene.PlayerProfile;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "PLAYER_PROFILE";
    public override string Title => $"{PlayerProfileController.PROFILE_PLAYER_PROFILE}";
    public override string AnalyticsDetailsTuid => GamerId ?? "";
    public override string NavigationId => GamerId ?? "";

    private static string? OwnGamerId => ProfileManager.Player?.BasicInfo?.GamerId;

    public static PlayerProfileSceneModel ViewMyProfile() => new(OwnGamerId!) { SocialBasicInfo = ProfileManager.Player.GetSocialBasicInfo()?.Clone() };

    public static PlayerProfileSceneModel ViewProfileWithSocialBasicInfo(SocialBasicInfo sInfo) => new(sInfo.GamerId) { SocialBasicInfo = sInfo };

    public static PlayerProfileSceneModel ViewProfileWithFriendRequest(InboxFriendRequest request, SocialBasicInfo sInfo) =>
        new(sInfo.GamerId) { SocialBasicInfo = sInfo, FriendRequest = request };

    public static PlayerProfileSceneModel ViewProfileWithGuildJoinRequest(SocialBasicInfo socialInfo) =>
        new(socialInfo.GamerId) { SocialBasicInfo = socialInfo, IsGuildJoinRequest = true };

    public static PlayerProfileSceneModel ViewProfileWithDisplayName(string displayName) => displayName == ProfileManager.Player?.BasicInfo?.Display
        ? ViewMyProfile()
        : new() { _searchResponse = ThriftServer.Instance.Send(new SearchPlayerRequest(displayName)) };

    [Place("PlayerProfile")]
    public static SceneModel Open(string displayName) => displayName == "" ? ViewMyProfile() : ViewProfileWithDisplayName(displayName);

    /// <summary>The buttons for the companion app learn here whose profile it is.</summary>
    public override T Cookie<T>(T defaultValue, Func<T>? curValue, string key) =>
        key == TemplateButtonQuorvikOpen.CookieKeyTargetGamerId && GamerId is T gamerId ? gamerId : base.Cookie(defaultValue, curValue, key);

    /// <summary>Fetches the profile again.</summary>
    public ThriftServer.BaseResponse Refresh() => _response = ThriftServer.Instance.Send(new ProfileFetchRequest(GamerId!));

    /// <summary>Takes the server's responses as they arrive. Returns whether one is still missing.</summary>
    public bool WaitResponses() => WaitSearchResponse() || WaitFetchResponse();

    private bool WaitSearchResponse()
    {
        if (_searchResponse is not { } search) return false;
        if (!search.Done) return true;
        _searchResponse = null;
        if (search.Payload?.Player is not { } found) return false;
        (GamerId, SocialBasicInfo) = (found.GamerId, found);
        Refresh();
        return false;
    }

    private bool WaitFetchResponse()
    {
        if (_response is not { } fetch) return false;
        if (!fetch.Done) return true;
        _response = null;
        Player = IsYou ? ProfileManager.Player : fetch.Payload?.Player;
        if (!IsYou) Player?.Setup(ConfigManager.Data);
        return false;
    }
}
