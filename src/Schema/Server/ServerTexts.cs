using QV.Config;

namespace QV.Server;

/// <summary>The texts of the server's popups. They are in this project so that the content compiler collects them for translation.</summary>
public static class ServerTexts
{
    public static readonly LocalizedString RestoredTitle = LocalizedString.Create("SERVER_RESTORED_TITLE", "Saved game repaired");
    public static readonly LocalizedString RestoredBody = LocalizedString.Create("SERVER_RESTORED_BODY",
        "Your saved game was damaged. The backup of {0} (UTC) has taken its place.");
    public static readonly LocalizedString LostBody = LocalizedString.Create("SERVER_LOST_BODY",
        "Your saved game is damaged, and there is no backup yet. A new game begins. The damaged file was kept: customer support may be able to help.");
    public static readonly LocalizedString PartRestoredBody = LocalizedString.Create("SERVER_PART_RESTORED_BODY",
        "A part of your saved game was damaged. It was restored from the backup of {0} (UTC).");
    public static readonly LocalizedString PartLostBody = LocalizedString.Create("SERVER_PART_LOST_BODY",
        "A part of your saved game was damaged, and no backup has it. This part begins anew. The damaged data was kept: customer support may be able to help.");
    public static readonly LocalizedString Continue = LocalizedString.Create("SERVER_CONTINUE", "CONTINUE");
    public static readonly LocalizedString MaintenanceTitle = LocalizedString.Create("SERVER_MAINTENANCE_TITLE", "Maintenance");
    public static readonly LocalizedString MaintenanceBody = LocalizedString.Create("SERVER_MAINTENANCE_BODY",
        "The game is being updated. Please try again in a few minutes.");
    public static readonly LocalizedString Retry = LocalizedString.Create("SERVER_RETRY", "TRY AGAIN");
    public static readonly LocalizedString UpdateTitle = LocalizedString.Create("SERVER_UPDATE_TITLE", "New version");
    public static readonly LocalizedString UpdateBody = LocalizedString.Create("SERVER_UPDATE_BODY",
        "This version of the game is too old to play. Please install the new one.");
    public static readonly LocalizedString Update = LocalizedString.Create("SERVER_UPDATE", "UPDATE");

    /// <summary>Sent in English. The client translates it, with the English text as the key.</summary>
    public static readonly LocalizedString DrawAgain = LocalizedString.CreateString("Only your best card counts. Dare to draw again?");

    // The end of the letters about a season.
    public static readonly LocalizedString SeasonUp = LocalizedString.CreateString("Next time you play one league higher. Mind the stairs.");
    public static readonly LocalizedString SeasonStay = LocalizedString.CreateString("Your league would like to keep you.");
    public static readonly LocalizedString SeasonDown = LocalizedString.CreateString("Next time you play one league lower. The chairs are softer there.");

    public static readonly LocalizedString InOtherGuild = LocalizedString.CreateString("You are in a guild already. Leave it first.");
    public static readonly LocalizedString NoGuild = LocalizedString.CreateString("You are no longer in a guild.");
    public static readonly LocalizedString GuildGone = LocalizedString.CreateString("This guild no longer exists.");
    public static readonly LocalizedString ClosedGuild = LocalizedString.CreateString("Disbanded guild");
    public static readonly LocalizedString GuildFull = LocalizedString.CreateString("This guild has no free place.");
    public static readonly LocalizedString TooManyApplications =
        LocalizedString.CreateString("Too many players are waiting for an answer from this guild. Please try again later.");
    public static readonly LocalizedString GuildByInvitation = LocalizedString.CreateString("This guild takes only players whom it has invited.");
    public static readonly LocalizedString GuildRankTooLow = LocalizedString.CreateString("Your role in the guild doesn't allow that.");
    public static readonly LocalizedString RankTooLow = LocalizedString.CreateString("Your rank is still too low for that.");
    public static readonly LocalizedString ApplicationGone = LocalizedString.CreateString("This application is no longer valid.");
    public static readonly LocalizedString InvitationGone = LocalizedString.CreateString("This invitation is no longer valid.");
    public static readonly LocalizedString InvitationsBlocked = LocalizedString.CreateString("This player doesn't want invitations to guilds.");
    public static readonly LocalizedString InvitedTooEarly = LocalizedString.CreateString("This player's rank is still too low for a guild.");

    // The client begins answers to invitations with these lines. {0} is the player, {1} the guild.
    public static readonly LocalizedString InvitationAccepted = LocalizedString.Create("DEFAULT_GUILD_INVITE_ACCEPT_PREFIX",
        "{0} accepted your invitation to {1}\n\n");
    public static readonly LocalizedString InvitationDeclined = LocalizedString.Create("DEFAULT_GUILD_INVITE_REJECT_PREFIX",
        "{0} rejected your invitation to {1}\n\n");

    public static readonly LocalizedString MemberGone = LocalizedString.CreateString("This player has left the guild.");
    public static readonly LocalizedString NameUnknown = LocalizedString.Create("FRIEND_SEARCH_NOT_FOUND_BODY_FORMAT",
        "No player with username {0} was found. Please check your spelling and try again.");
    public static readonly LocalizedString PlayerGone = LocalizedString.CreateString("This player no longer exists.");
    public static readonly LocalizedString FriendRequestGone = LocalizedString.CreateString("This friend request is no longer valid.");
    public static readonly LocalizedString TooManyFriendRequests =
        LocalizedString.CreateString("Too many players already want to be friends with this player. Please try again later.");
    public static readonly LocalizedString TooExpensive = LocalizedString.CreateString("That costs more than you have right now.");
    public static readonly LocalizedString MissionClosed = LocalizedString.Create("MISSION_CLOSED_BODY_FORMAT", "{0} is closed now.");
    public static readonly LocalizedString AllyResting = LocalizedString.CreateString("This ally is still resting. Choose another one.");
    public static readonly LocalizedString TeamGone = LocalizedString.CreateString("This team no longer exists. Its player has changed it in the meantime.");
    public static readonly LocalizedString TextRefused = LocalizedString.CreateString("Some of these words can't be used here.");
    public static readonly LocalizedString TextLength = LocalizedString.CreateString("This text is too short or too long.");
}
