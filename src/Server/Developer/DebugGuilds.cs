namespace QV.Server;

/// <summary>The player's guild, for developers.</summary>
internal static class DebugGuilds
{
    /// <exception cref="Refusal">The player is in no guild.</exception>
    public static Guild Require(Player player) => player.FindGuild() ?? throw new Refusal("the player is in no guild");

    /// <summary>Lets bots join the guild, but none from the guilds of other players.</summary>
    public static void Fill(Player player, int placesLeft)
    {
        var (game, guild) = (player.Game, Require(player));
        foreach (var id in game.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId))
        {
            if (guild.Members.Count + placesLeft >= game.Config.GuildSettings.MaxMemberCount) return;
            if (game.Find(id) is { } bot && bot.FindGuild()?.IsOfBots(game) != false) guild.Add(bot, GuildUtils.SortedMemberTypes(game.Config)[^1]);
        }
    }
}
