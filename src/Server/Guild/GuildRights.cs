using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>What members may do in their guild.</summary>
internal static class GuildRights
{
    /// <exception cref="Refusal">The player is in no guild.</exception>
    public static Guild RequireGuild(this Player player) => player.FindGuild() ?? throw Refusal.ForPlayer(player, ServerTexts.NoGuild);

    /// <summary>Returns the guild of its leader.</summary>
    /// <exception cref="Refusal">The player leads no guild.</exception>
    public static Guild RequireLedGuild(this Player player) =>
        player.RequireGuildWhere(guild => guild.TypeOf(player) == player.Game.Config.GuildSettings.GuildLeaderType);

    /// <summary>Returns the guild of a leader or co-leader.</summary>
    /// <exception cref="Refusal">The player is neither.</exception>
    public static Guild RequireOfficersGuild(this Player player) => player.RequireGuildWhere(guild => guild.IsOfficer(player));

    public static Guild RequireGuildWhere(this Player player, Func<Guild, bool> isAllowed)
    {
        var guild = player.RequireGuild();
        return isAllowed(guild) ? guild : throw Refusal.ForPlayer(player, ServerTexts.GuildRankTooLow);
    }

    public static GuildMemberType TypeOf(this Guild guild, Player member) => guild.Members[member.Id].MemberType;

    public static bool IsOfficer(this Guild guild, Player member) => GuildUtils.IsOfficer(member.Game.Config.GuildSettings, guild.TypeOf(member));

    /// <summary>Whether the player is in no guild, and has not joined too many.</summary>
    public static bool CanJoinGuild(this Player player, string guildId) => player.FindGuild() is null && !player.HasJoinedTooMany(guildId);

    /// <exception cref="Refusal">The player has joined too many guilds in a short time. Returning to one of them is always possible.</exception>
    public static void CheckJoinLimit(this Player player, string guildId)
    {
        if (player.HasJoinedTooMany(guildId)) throw new Refusal(ErrorReason.Guild_JoinLimitReached);
    }

    private static bool HasJoinedTooMany(this Player player, string guildId)
    {
        var (settings, joined) = (player.Game.Config.GuildSettings, player.Notes.GuildsJoined);
        var since = player.Game.UnixSeconds - settings.UniqueGuildJoinLimitCooldownHours * 3600L;
        foreach (var (id, time) in joined.ToArray())
            if (time < since || time > player.Game.UnixSeconds) joined.Remove(id);
        return settings.UniqueGuildJoinLimit > 0 && joined.Count >= settings.UniqueGuildJoinLimit && !joined.ContainsKey(guildId);
    }
}
