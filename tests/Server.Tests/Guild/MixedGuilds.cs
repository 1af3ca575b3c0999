using QV.Config;
using QV.Server;

namespace QV.Tests;

internal static class MixedGuilds
{
    /// <summary>Creates players, and spreads them over the first guilds of bots, some of whom make room. Returns their ids.</summary>
    /// <param name="prepare">Called before the player joins.</param>
    public static List<string> Create(GameState game, int players, int guilds, Action<Server.Player> prepare)
    {
        var ids = new List<string>();
        var homes = game.Rules.Guilds.Take(guilds).Select(guild => game.FindShared<Server.Guild>(guild.Info.GuildId)!).ToList();
        foreach (var home in homes)
            foreach (var bot in home.Members.Keys.Take(players / guilds).ToList()) home.Remove(game.Find(bot)!);
        for (var i = 0; i < players; i++)
        {
            var player = game.Create();
            prepare(player);
            homes[i % guilds].Add(player, GuildMemberType.Member1);
            ids.Add(player.Id);
        }
        return ids;
    }
}
