namespace QV.Server;

/// <summary>The letters that the server sends by itself. The texts are in <see cref="Rules.Letters"/>.</summary>
public static class LetterIds
{
    public const string FriendDeclined = "friend-declined", GuildGift = "guild-gift", RaidRewards = "raid-rewards";

    /// <summary>Answers of a guild. {0} is the guild.</summary>
    public const string GuildAccepted = "guild-accepted", GuildRefused = "guild-refused", GuildKicked = "guild-kicked";

    /// <summary>The same with a note: {1} is the writer, {2} the text.</summary>
    public const string GuildAcceptedNote = "guild-accepted-note", GuildRefusedNote = "guild-refused-note", GuildKickedNote = "guild-kicked-note",
        InvitationAcceptedNote = "guild-invitation-accepted-note", InvitationDeclinedNote = "guild-invitation-declined-note";

    /// <summary>{0} is the title and {1} the text that the guild's leader has chosen.</summary>
    public const string GuildDismissal = "guild-dismissal";
}
