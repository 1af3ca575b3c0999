using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A player's teams and collection, with the buttons for friendship and for an invitation to the guild.</summary>
public sealed class ProfileCollectionView : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        PROFILE_COLLECTION_COUNT_FORMAT = LocalizedString.Create("PROFILE_COLLECTION_COUNT_FORMAT", "COLLECTION ({0:N0})"),
        ADD_FRIEND = LocalizedString.Create("ADD_FRIEND", "ADD FRIEND"),
        FRIENDS = LocalizedString.Create("FRIENDS", "FRIENDS"),
        SENT = LocalizedString.Create("SENT", "SENT"),
        GUILD_INVITE = LocalizedString.Create("GUILD_INVITE", "GUILD INVITE");

    private const float RollSeconds = 0.18f;

    private List<Team> _teams = [];
    private Player _profilePlayer = null!;

    [Set] public required ScrollableTeamView ScrollableTeamView { get; init; }
    [Set] public required Label TeamNameText { get; init; }
    [Set] public required Label TeamPowerText { get; init; }
    [Set] public required DarkenButton CollectionButton { get; init; }
    [Set] public required Label CollectionText { get; init; }
    [Set] public required DarkenButton PracticeModeButton { get; init; }

    /// <summary>The parent of the buttons that only profiles of others have.</summary>
    [Set] public required SceneObject SocialButtons { get; init; }

    [Set] public required DarkenButton AddFriendButton { get; init; }
    [Set] public required Label AddFriendText { get; init; }
    [Set] public required Image AddFriendIcon { get; init; }
    [Set] public required DarkenButton GuildInviteButton { get; init; }
    [Set] public required Label GuildInviteText { get; init; }
    [Set] public required Image GuildInviteIcon { get; init; }

    /// <summary>Opens a chat with the player in the companion app.</summary>
    [Set] public required TemplateAssetView QuorvikChatButton { get; init; }

    [Set] public required Picture AddFriendSprite { get; init; }
    [Set] public required Picture GuildInviteSprite { get; init; }

    /// <summary>For friends, and for everything that has been sent.</summary>
    [Set] public required Picture CheckSprite { get; init; }

    /// <summary>For members whose rank doesn't allow invitations.</summary>
    [Set] public required Picture NotAllowedSprite { get; init; }

    /// <summary>The page of the defenders in guild wars, which is the first one; -1 if there is none.</summary>
    public int GvgTeamIndex { get; private set; } = -1;

    /// <summary>The number of pages before the teams of the group.</summary>
    public int TeamIndexOffset => GvgTeamIndex + 1;

    /// <summary>Whether the signed-in player's rank in the guild allows invitations.</summary>
    public static bool CanSendGuildInvites => You is { InGuild: true } you && Settings.CanSendGuildInvites?.Contains(you.GuildBasicInfo!.MemberType) == true;

    /// <summary>The team on the current page. Null on the page of a team that is still locked.</summary>
    public Team? ShownTeam => _teams.ElementAtOrDefault(ScrollableTeamView.SelectedPage);

    public bool ShowsDefenders => ScrollableTeamView.SelectedPage == GvgTeamIndex;

    private static Player You => ProfileManager.Player;
    private static GuildSettings Settings => ConfigManager.Data.GuildSettings;

    /// <param name="gvgTeam">The defenders in guild wars, if the player has any.</param>
    public void Setup(Player player, int groupIndex, int teamIndex, Team? gvgTeam)
    {
        _profilePlayer = player;
        var isYou = ProfileManager.IsYou(player);
        CollectionText.Text = PROFILE_COLLECTION_COUNT_FORMAT.Format(
            (player.Heroes?.Count ?? 0) + (player.Relics?.Count ?? 0) + (player.Scrolls?.Count ?? 0) + (player.Skins?.Count ?? 0));
        SocialButtons.Active = !isYou;
        if (!isYou) ShowSocialButtons();

        _teams = [.. isYou ? TeamUtil.Instance.GetTeamGroup(groupIndex).Teams : player.TeamGroups?.ElementAtOrDefault(groupIndex)?.Teams ?? []];
        GvgTeamIndex = gvgTeam is { EmptyHeroes: false } ? 0 : -1;
        if (GvgTeamIndex == 0) _teams.Insert(0, gvgTeam!);
        PracticeModeButton.Object.Active = GvgTeamIndex == 0;
        ScrollableTeamView.PageShown -= OnPageShown;
        ScrollableTeamView.PageShown += OnPageShown;
        ScrollableTeamView.SetupWithTeams(_teams, player, [], groupIndex, teamIndex, helper: null, addLastLockedIfPossible: isYou);
    }

    public void SentGuildInvite() => ShowSent(GuildInviteButton, GuildInviteText, GuildInviteIcon);
    public void SentFriendInvite() => ShowSent(AddFriendButton, AddFriendText, AddFriendIcon);
    public void SentRemoveFriend() => Show(AddFriendButton, AddFriendText, ADD_FRIEND, AddFriendIcon, AddFriendSprite);

    public void ShowFriendship() => Show(AddFriendButton, AddFriendText, FRIENDS, AddFriendIcon, CheckSprite);

    private void ShowSocialButtons()
    {
        if (You.Friends?.ContainsKey(_profilePlayer.BasicInfo!.GamerId) == true) ShowFriendship();
        else SentRemoveFriend();
        var inviteIcon = CanSendGuildInvites ? GuildInviteSprite : NotAllowedSprite;
        Show(GuildInviteButton, GuildInviteText, GUILD_INVITE, GuildInviteIcon, inviteIcon, isDisabled: !IsInvitePossible());
    }

    /// <summary>The button rolls over to its new side.</summary>
    private void ShowSent(DarkenButton button, Label label, Image icon)
    {
        Show(button, label, SENT, icon, CheckSprite, isDisabled: true);
        button.Transform.LocalScale = new(1, 0, 1);
        button.Transform.ScaleTo(1, RollSeconds, Ease.Out);
    }

    private static void Show(DarkenButton button, Label label, LocalizedString text, Image icon, Picture picture, bool isDisabled = false) =>
        (label.Text, icon.Picture, button.Disabled) = ($"{text}", picture, isDisabled);

    /// <summary>Whether the player could join the signed-in player's guild.</summary>
    private bool IsInvitePossible() =>
        You is { InGuild: true, GuildInfo: { } guild } && guild.MemberCount < Settings.MaxMemberCount && _profilePlayer.UnlockedJoinGuild
        && (_profilePlayer.Bio?.InvitationType ?? InvitationType.Allow) == InvitationType.Allow && _profilePlayer.GuildInfo?.GuildId != guild.GuildId;

    private void OnPageShown(int page)
    {
        PracticeModeButton.Disabled = !ShowsDefenders;
        var team = ShownTeam;
        TeamNameText.Text = team is null ? "" : TeamNames.NameOf(team, page - TeamIndexOffset);
        TeamPowerText.Text = team is null ? "" : LocalizedCardStrings.POWER_FORMAT.Format(TeamStats.PowerOf(team, _profilePlayer));
    }
}
