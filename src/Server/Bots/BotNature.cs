namespace QV.Server;

/// <summary>How bots decide. They always decide alike, so that players get to know them.</summary>
internal static class BotNature
{
    private const int ShyEvery = 9, SettledShare = 3, SmallestGuild = 6;

    private static readonly TimeSpan LongestHoliday = TimeSpan.FromDays(30);

    /// <summary>Whether the bot wants no friends.</summary>
    public static bool IsShy(this GameState game, string bot) => game.IndexOfBot(bot) % ShyEvery == ShyEvery - 1;

    /// <summary>
    /// Whether the bot would join the guild of a player: those without a guild do, some simple members of others, and all whose players have left the game.
    /// </summary>
    public static bool WouldMove(this GameState game, string bot)
    {
        if (!game.IsActiveBot(bot)) return false;
        if (game.FindCard(bot)?.GuildBasicInfo is not { } membership) return true;
        if (game.FindShared<Guild>(membership.GuildId) is not { } guild) return false;
        if (!guild.IsOfBots(game)) return guild.Members.Keys.All(id => game.IsBot(id) || game.HasLeft(id));
        return game.IndexOfBot(bot) % SettledShare == 0 && guild.Members.Count > SmallestGuild
            && !GuildUtils.IsOfficer(game.Config.GuildSettings, membership.MemberType);
    }

    /// <summary>Whether a player was away for longer than a holiday. Then others who need them get the place, and the bots of the player's guild.</summary>
    public static bool HasLeft(this GameState game, string player) =>
        game.FindCard(player) is not { } card || card.LastActivity.ToDateTime() < game.Now - LongestHoliday;

    /// <summary>Finds a bot that decides about applications and invitations; null if players lead the guild.</summary>
    public static string? FindBotOfficer(this Guild guild, GameState game)
    {
        var settings = game.Config.GuildSettings;
        var leader = guild.Members.First(member => member.Value.MemberType == settings.GuildLeaderType).Key;
        if (!game.IsBot(leader)) return null;
        var officers = guild.Members.Where(member => game.IsBot(member.Key)
            && (member.Key == leader || member.Value.MemberType == settings.GuildCoLeaderType)).Select(static member => member.Key).ToList();
        return game.Pick(officers);
    }
}
