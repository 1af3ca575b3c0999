using QV.Config;
using QV.Profile;
using QV.Protocol.Guild;

namespace QV;

/// <summary>Selects who gets gifts of one kind, and how many.</summary>
/// <param name="amount">The number of gifts that the player has.</param>
/// <param name="fetch">Whether to fetch the members. Otherwise, the screen shows those in the profile.</param>
public sealed class GuildGiftRecipientsSceneModel(string giftConfigId, long amount, bool fetch = true) : SceneModel
{
    private readonly ThriftServer.Response<GuildMembersListResponse>? _response =
        fetch ? ThriftServer.Instance.Send(new GuildMembersListRequest(ProfileManager.Player.GuildInfo!.GuildId)) : null;

    public Gift Gift { get; } = ConfigManager.Data.Gifts[giftConfigId];
    public long Amount => amount;

    public bool HasEntered { get; set; }

    /// <summary>Includes the player. Until the server has answered, as the profile knows them.</summary>
    public List<SocialBasicInfo> GuildMembers => _response?.Payload?.Members ?? ProfileManager.Player?.GuildMembers ?? [];

    public bool IsWaiting => _response is { Done: false };

    public override Scene Scene => Scene.GuildGiftRecipients;
    public override string Title => $"{GuildGiftRecipientsController.GUILD_GIFT_NAV_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.SingleColor(Vantorial.Engine.Color.Parse("#05161d"));
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "GUILD_GIFT_RECIPIENTS";
    public override string AnalyticsDetails => Gift.GiftId;

    public override bool IsOver => ProfileManager.Player is not { InGuild: true };
}
