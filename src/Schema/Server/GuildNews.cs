using QV.Config;

namespace QV.Server;

/// <summary>The kinds of news that the system writes into a guild's chat. The texts are in <see cref="Rules.GuildNews"/>.</summary>
public static class GuildNews
{
    public const string Founded = "founded", Joined = "joined", Left = "left", Refused = "refused", Removed = "removed";

    /// <summary>A member has got this rank.</summary>
    public static string NewRank(GuildMemberType type) => $"rank{(int)type}";
}
