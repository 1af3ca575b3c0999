using QV.Config;

namespace QV.Server;

/// <summary>The kinds of news that the system writes into a guild's chat. The texts are in <see cref="Rules.GuildNews"/>.</summary>
public static class GuildNews
{
    public const string Founded = "founded", Joined = "joined", Left = "left", Refused = "refused", Removed = "removed";

    /// <summary>
    /// In the chat of a match. {0} and {1} are the guilds, {2} and {3} their kills.
    /// </summary>
    public const string WarBegins = "warBegins", WarHalfTime = "warHalfTime", WarLastHour = "warLastHour", WarEnds = "warEnds";

    /// <summary>A member has got this rank.</summary>
    public static string NewRank(GuildMemberType type) => $"rank{(int)type}";
}
