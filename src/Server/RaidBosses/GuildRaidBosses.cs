using System.Globalization;

namespace QV.Server;

/// <summary>The raid bosses that the members of a guild fight together.</summary>
internal static class GuildRaidBosses
{
    /// <summary>The number of guild mates who fight a boss of their guild.</summary>
    private const int FightingMates = 10;

    /// <summary>
    /// A bot finds one boss a day for the whole guild, and calls its players. Others fight it over the day. In guilds without bots nobody has called.
    /// Players who have fought the boss of another guild wait until the next day.
    /// </summary>
    public static void JoinGuildBosses(this Player player)
    {
        var game = player.Game;
        if (player.FindGuild() is not { Members.Count: > 1 } guild) return;
        foreach (var boss in game.Config.RaidBosses.Values.Where(static boss => boss.GuildOnly))
        {
            if (RaidSpawns.ClosingTime(boss, player) is not { } end) continue;
            // Some cultures have another calendar.
            var id = string.Create(CultureInfo.InvariantCulture, $"{boss.RaidBossId}-{guild.Info.GuildId}-{game.Now:yyyyMMdd}");
            var shared = game.FindShared<SharedRaidBoss>(id)
                ?? FindFor(guild, RaidSpawns.Create(game, id, boss.RaidBossId, LevelFor(guild, game), end), game);
            if (shared.FindParticipant(player.Id) is null && !HasFoughtToday(boss.RaidBossId) && shared.CatchUp(game))
                shared.Invite(player, shared.Boss.FirstStrikeGamer is { } finder && game.IsBot(finder.GamerId) ? finder : null);
        }

        bool HasFoughtToday(string kind) => player.Notes.GuildBossDays.GetValueOrDefault(kind) == DateOnly.FromDateTime(game.Now).DayNumber;
    }

    /// <summary>Takes the bosses of the guild off the list of a player who leaves it, except those that the player has fought.</summary>
    public static void LeaveGuildBosses(this Player player)
    {
        var (game, bosses) = (player.Game, player.Profile.RaidBosses ?? []);
        foreach (var listed in bosses.Where(listed => game.Config.RaidBosses.GetValueOrDefault(listed.ConfigId)?.GuildOnly == true).ToList())
        {
            if (game.FindShared<SharedRaidBoss>(listed.Id) is not { } shared || shared.FindParticipant(player.Id) is not { Battles: 0 } participant) continue;
            shared.Participants.Remove(participant);
            bosses.Remove(listed);
        }
    }

    /// <summary>Returns the average level of those who have played since yesterday, so that it doesn't matter who is the first to see the boss.</summary>
    private static int LevelFor(Guild guild, GameState game) =>
        (int)guild.Members.Keys.Where(id => !game.IsBot(id) && game.FindCard(id)?.LastActivity.ToDateTime() >= game.Now.Date.AddDays(-1))
            .Select(game.Find).OfType<Player>().Select(static mate => RaidSpawns.LevelOf(mate)).DefaultIfEmpty().Average();

    /// <summary>Lets a bot find the boss, and plans when others fight it.</summary>
    private static SharedRaidBoss FindFor(Guild guild, SharedRaidBoss shared, GameState game)
    {
        var bots = guild.FindSpeakers(game, FightingMates).ConvertAll(id => game.FindCard(id)!);
        if (bots.Count > 0) shared.Boss.FirstStrikeGamer = bots[0];
        foreach (var bot in bots)
        {
            shared.Participants.Add(new(bot, battles: 0, rallied: bot != bots[0]));
            shared.PlanBattles(bot, game, bot == bots[0] ? TimeSpan.FromMinutes(1) : TimeSpan.FromSeconds(shared.Boss.ConfigRaidBoss!.LifespanSeconds));
        }
        return shared;
    }
}
