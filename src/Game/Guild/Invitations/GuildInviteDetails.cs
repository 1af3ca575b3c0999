using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The content of the dialog with an invitation to a guild.</summary>
public sealed class GuildInviteDetails : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_INVITE_DETAILS_JOIN_GUILD = LocalizedString.Create("GUILD_INVITE_DETAILS_JOIN_GUILD", "Join Guild?"),
        GUILD_INVITE_DETAILS_JOIN_GUILD_INFO_FORMAT =
            LocalizedString.Create("GUILD_INVITE_DETAILS_JOIN_GUILD_INFO_FORMAT", "{0} invites you to {1}, located in {2}."),
        GUILD_INVITE_DETAILS_JOIN_GUILD_WILL_YOU = LocalizedString.Create("GUILD_INVITE_DETAILS_JOIN_GUILD_WILL_YOU", "Will you join them?");

    private const string Prefab = "guilds/inviteDetails";

    [Set] public required SocialBasicInfoView SocialBasicInfoView { get; init; }
    [Set] public required Label BodyText { get; init; }
    [Set] public required Label MessageText { get; init; }
    [Set] public required Label FooterText { get; init; }
    [Set] public required DarkenButton ViewButton { get; init; }
    [Set] public required DarkenButton DeclineButton { get; init; }

    /// <param name="view">Shows the guild.</param>
    /// <returns>Answered if the player declines.</returns>
    public static ModalAnswer<InboxGuildInvite> Open(InboxGuildInvite invite, Action<InboxGuildInvite> view) =>
        new(decline => new GenericPrefabModel("Guild Invite Details")
        {
            TitleText = $"{GUILD_INVITE_DETAILS_JOIN_GUILD}", Prefab = Prefab, UserInfo = invite, TopPaddingHeight = 0,
            ConfigureCB = (content, _) => content.Need<GuildInviteDetails>().Setup(invite, view, decline),
        }.OpenByButton());

    private void Setup(InboxGuildInvite invite, Action<InboxGuildInvite> view, Action<InboxGuildInvite> decline)
    {
        var location = ConfigManager.Data.Locations.GetValueOrDefault(invite.Guild.LocationId);
        SocialBasicInfoView.Setup(invite.Inviter, null, []);
        BodyText.Text = GUILD_INVITE_DETAILS_JOIN_GUILD_INFO_FORMAT.Format(invite.Inviter.Display, invite.Guild.Display, $"{location?.Display}");
        MessageText.Text = invite.Message?.ReplaceLineEndings(" ") ?? "";
        FooterText.Text = $"{GUILD_INVITE_DETAILS_JOIN_GUILD_WILL_YOU}";
        ViewButton.Setup(_ => view(invite));
        DeclineButton.Setup(_ => decline(invite));
    }
}
