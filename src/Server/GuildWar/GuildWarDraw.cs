using QV.Config;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Decides which guilds meet, and who fights for them. Both guilds share the record of their match.</summary>
internal static class GuildWarDraw
{
    private const int MostRivals = 50, NearestGuilds = 3;

    /// <summary>Guilds are about as strong if their average levels differ by no more. Each day without an opponent raises the limit by as much.</summary>
    private const double LargestDifference = 12;

    /// <summary>Returns the id of the guild's match, and draws one if necessary; null if the guild is too small.</summary>
    public static string? MatchOfToday(GuildWarActivity activity, GuildWarCalendar calendar, Guild guild, GameState game)
    {
        var season = game.Shared<GuildWarSeason>(calendar.Season);
        var latest = season.Matches.GetValueOrDefault(guild.Info.GuildId);
        if (season.FindMatchOfToday(guild.Info.GuildId, calendar, game) is { } match)
        {
            if (game.FindShared<SharedGuildWar>(latest!)!.Day < calendar.Day) season.Matches[guild.Info.GuildId] = match;
            return match;
        }
        if (guild.Members.Count < GuildWarActivity.SmallestGuild) return null;
        var last = latest is null
            ? null
            : game.FindShared<SharedGuildWar>(latest)?.Sides.Find(side => side.Guild?.GuildId != guild.Info.GuildId)?.Guild?.GuildId;
        if (FindOpponent(guild, last, season, calendar, game) is { } opponent) return Begin(activity, calendar, guild, opponent, game);
        season.WaitsSince.TryAdd(guild.Info.GuildId, calendar.Day);
        return null;
    }

    /// <summary>Begins a match, and plans what bots do in it. The defenders can't be changed any more.</summary>
    /// <param name="isRehearsal">For developers: all members take part, and bots don't attack.</param>
    public static string Begin(GuildWarActivity activity, GuildWarCalendar calendar, Guild guild, Guild opponents, GameState game, bool isRehearsal = false)
    {
        var (season, day) = (game.Shared<GuildWarSeason>(calendar.Season), calendar.Day);
        var id = $"{calendar.Season}/{day}/{Guid.NewGuid():N}";
        var size = isRehearsal ? int.MaxValue : Math.Min(guild.Members.Count, opponents.Members.Count);
        var match = game.AddShared(id, new SharedGuildWar(DateTimeUTC.FromDateTime(calendar.EndOf(day)), [Line(guild), Line(opponents)], [])
        {
            ActivityId = activity.GuildWarActivityId, StartTime = DateTimeUTC.FromDateTime(calendar.StartOf(day)), Season = calendar.Season, Day = day,
        });
        foreach (var side in match.Sides)
        {
            // Guilds of bots alone can have several matches a day.
            if (game.FindShared<Guild>(side.Guild!.GuildId)! is var own && own.HasPlayers(game))
            {
                if (season.Matches.TryGetValue(side.Guild.GuildId, out var previous)) side.PreviousMatch = previous;
                season.Matches[side.Guild.GuildId] = id;
                season.WaitsSince.Remove(side.Guild.GuildId);
                GuildWarStandings.Enter(own, activity, calendar, game);
            }
            foreach (var player in side.Players.Where(player => !game.IsBot(player.SocialBasicInfo.GamerId)))
                season.Fighters[player.SocialBasicInfo.GamerId] = id;
        }
        if (!isRehearsal) GuildWarBots.PlanMatch(match, id, game);
        game.PerformDue(id);
        return id;

        GuildWarSide Line(Guild guild) =>
            new([.. LineUp(guild, size, season, calendar, game).Select(player => Defend(player, activity))], []) { Guild = guild.Info };
    }

    /// <summary>
    /// Gives a member a place in the match of the guild. Nobody fights for two guilds on one day. The kills of the opponents stay as they are: if there is no
    /// idle bot to replace, the player joins without defenders, who count like those of the free place.
    /// </summary>
    public static bool TryJoin(this SharedGuildWar match, string id, Player player, Guild guild, GuildWarActivity activity, GuildWarSeason season)
    {
        var (game, side) = (player.Game, match.Sides.Find(side => side.Guild?.GuildId == guild.Info.GuildId)!);
        if (side.Find(player.Id) is not null) return true;
        if (game.FindShared<SharedGuildWar>(season.Fighters.GetValueOrDefault(player.Id) ?? "")?.Day == match.Day) return false;
        var defended = Defend(player, activity);
        var idle = side.Players.FindLastIndex(other => game.IsBot(other.SocialBasicInfo.GamerId) && other is { WavesCleared: 0, Attacker: null }
            && other.RemainingAttacks == activity.AttacksPerMatch && other.GetKilledCount() == 0 && other.Heroes.Count >= defended.Heroes.Count);
        if (idle >= 0) side.Players[idle] = defended;
        else if (side.Players.Count < game.Config.GuildSettings.MaxMemberCount) side.Players.Add(new(player.Card, [], [], 0, activity.AttacksPerMatch, []));
        else return false;
        season.Fighters[player.Id] = id;
        return true;
    }

    public static bool HasPlayers(this Guild guild, GameState game) => !guild.Members.Keys.All(game.IsBot);

    /// <summary>Finds today's match also behind one of another day, which was drawn while the machine's clock was wrong for a moment.</summary>
    private static string? FindMatchOfToday(this GuildWarSeason season, string guild, GuildWarCalendar calendar, GameState game)
    {
        var latest = season.Matches.GetValueOrDefault(guild);
        for (var id = latest; game.FindShared<SharedGuildWar>(id ?? "") is { } match;
             id = match.Sides.Find(side => side.Guild?.GuildId == guild)?.PreviousMatch)
        {
            if (match.Day == calendar.Day) return id;
            if (match.Day < calendar.Day && id != latest) break;
        }
        return null;
    }

    private static bool IsOfToday(string match, GuildWarCalendar calendar, GameState game) => game.FindShared<SharedGuildWar>(match)?.Day == calendar.Day;

    /// <summary>
    /// Guilds in which somebody plays come first, if they are about as strong. Then follow guilds of bots, which can have several matches a day, and at last
    /// all others. No two meet on two days running if there is another one. Returns null if players are in all guilds of bots, and the others have a match
    /// already. So one of an odd number of guilds has none that day. The others choose it first on the next days, and its level may differ more each day.
    /// Otherwise the guild that plays last would never have a match.
    /// </summary>
    private static Guild? FindOpponent(Guild guild, string? last, GuildWarSeason season, GuildWarCalendar calendar, GameState game)
    {
        var level = LevelOf(guild, game);
        var rivals = game.FindGuildsWithPlayers(GuildWarActivity.SmallestGuild, MostRivals).Where(other => other.Info.GuildId != guild.Info.GuildId
            && season.FindMatchOfToday(other.Info.GuildId, calendar, game) is null).ToList();
        var equals = rivals.Where(other => other.Info.GuildId != last && Distance(other) <= LargestDifference * (1 + DaysWithout(other))
            && other.HasPresentPlayers(game));
        if (equals.MinBy(other => (-DaysWithout(other), Distance(other))) is { } rival) return rival;
        var others = game.Rules.Guilds.Select(other => game.FindShared<Guild>(other.Info.GuildId)).OfType<Guild>().Where(other => !other.HasPlayers(game))
            .Concat(rivals).GroupBy(other => (other.Info.GuildId == last, other.HasPlayers(game))).MinBy(static group => group.Key);
        return others is null ? null : game.Pick([.. others.OrderBy(Distance).Take(NearestGuilds)]);

        double Distance(Guild other) => Math.Abs(LevelOf(other, game) - level);

        int DaysWithout(Guild other) => season.WaitsSince.TryGetValue(other.Info.GuildId, out var day) ? Math.Max(0, calendar.Day - day) : 0;
    }

    private static double LevelOf(Guild guild, GameState game) => guild.Members.Keys.Average(id => game.FindCard(id)?.LeaderLevel ?? 0);

    /// <summary>Chooses all real players, and bots of all levels. The weakest ones come first.</summary>
    private static IEnumerable<Player> LineUp(Guild guild, int size, GuildWarSeason season, GuildWarCalendar calendar, GameState game)
    {
        var members = guild.Members.Keys.OrderBy(id => game.FindCard(id)?.LeaderLevel).ToLookup(game.IsBot);
        // Those who have fought for another guild today stay out.
        var players = members[false].Where(id => !(season.Fighters.TryGetValue(id, out var match) && IsOfToday(match, calendar, game))).Take(size).ToList();
        var (bots, free) = (members[true].ToList(), size - players.Count);
        for (var place = 0; place < Math.Min(free, bots.Count); place++) players.Add(bots[free >= bots.Count ? place : place * bots.Count / free]);
        return players.OrderBy(id => game.FindCard(id)?.LeaderLevel).Select(game.Find).OfType<Player>();
    }

    private static GuildWarPlayerInfo Defend(Player player, GuildWarActivity activity)
    {
        var (heroes, relics) = (player.Profile.GuildWarDefenderTeamInfo?.HeroIds ?? [], player.Profile.GuildWarDefenderTeamInfo?.RelicIds ?? []);
        List<Profile.Hero> chosen = [.. heroes.Select(hero => player.Heroes.GetValueOrDefault(hero)).OfType<Profile.Hero>()];
        // Players who have chosen nobody are defended by their strongest heroes.
        if (chosen.Count == 0 || player.Game.IsBot(player.Id))
            chosen.AddRange(player.Heroes.Values.Where(hero => hero.ConfigHero is not null && !chosen.Contains(hero))
                .OrderByDescending(static hero => hero.Power)
                .Take(activity.GuardianHeroesMax - chosen.Count));
        return new(player.Card, chosen, [.. chosen.Select(static _ => false)], 0, activity.AttacksPerMatch,
            [.. relics.Select(relic => player.Relics.GetValueOrDefault(relic)).OfType<Profile.Relic>()]);
    }
}
