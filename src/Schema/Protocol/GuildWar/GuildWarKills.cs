namespace QV.Protocol.GuildWar;

/// <summary>Counts the kills of a guild in a match. Free places among the opponents and their heroes count too.</summary>
public static class GuildWarKills
{
    /// <param name="memberLimit">The number of places in a guild.</param>
    /// <param name="heroLimit">The number of heroes that can defend a player.</param>
    public static int Count(List<GuildWarPlayerInfo> guild, List<GuildWarPlayerInfo> opponents, int memberLimit, int heroLimit) =>
        guild.Sum(static player => player.WavesCleared) + CountFree(opponents, memberLimit, heroLimit) + CountMissingHeroes(opponents, heroLimit);

    /// <summary>Returns the kills that the other guild gets because players of this one have too few heroes.</summary>
    public static int CountMissingHeroes(List<GuildWarPlayerInfo> opponents, int heroLimit) => opponents.Sum(player => heroLimit - player.Heroes.Count);

    /// <summary>Returns the kills that the other guild gets for free places in this one.</summary>
    public static int CountFree(List<GuildWarPlayerInfo> opponents, int memberLimit, int heroLimit) => Math.Max(0, memberLimit - opponents.Count) * heroLimit;
}
