using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>The seasons of guild wars. While one is open, each guild has a match against one of the bots' guilds every day.</summary>
public static class GuildWarSeasons
{
    private const int MatchHours = 24;

    /// <summary>Updates the player's matches, and begins that of today.</summary>
    public static void UpdateGuildWars(this Player player)
    {
        var (game, config) = (player.Game, player.Game.Config);
        foreach (var activity in config.GuildWarActivities.Values)
        {
            if (player.FindGuild() is not { } guild || config.GetEventInfo(activity.EventIds, EventPhases.Main, unionPhases: true) is not { } season) continue;
            var day = Math.Max(0, (int)((game.Now - season.StartTime).TotalHours / MatchHours));
            var (id, start) = ($"{activity.GuildWarActivityId}/{guild.Info.GuildId}/{season.RepeatCount}/{day}", season.StartTime.AddHours(day * MatchHours));
            player.Show(id, game.FindShared<SharedGuildWar>(id) ?? Begin(activity, guild, id, start, game));
        }
    }

    /// <summary>Begins a match in which all members of the guild can fight. Their defenders can't be changed any more.</summary>
    public static SharedGuildWar Begin(GuildWarActivity activity, Guild guild, string id, DateTime start, GameState game)
    {
        var day = DateTimeUTC.FromDateTime(start);
        var opponents = game.FindShared<Guild>(game.Pick([.. game.Rules.Guilds.Select(other => other.Info.GuildId).Where(other => other != guild.Info.GuildId)]))!;
        // The weakest ones come first.
        var defenders = opponents.Members.Keys.Where(game.IsBot).Select(game.Find).OfType<Player>().OrderBy(static player => player.Card.LeaderLevel);
        var end = start.AddHours(MatchHours);
        game.Plan(guild.Info.GuildId, new(new DiscussGuildWar().Kind, new DateTimeOffset(end).ToUnixTimeSeconds()) { Target = id });
        return game.AddShared(id, new SharedGuildWar(DateTimeUTC.FromDateTime(end),
        [
            new([.. guild.Members.Keys.Select(game.Find).OfType<Player>().Select(Defend)], []) { Guild = guild.Info },
            new([.. defenders.Select(Defend)], []) { Guild = opponents.Info },
        ]) { ActivityId = activity.GuildWarActivityId, StartTime = day });

        GuildWarPlayerInfo Defend(Player player)
        {
            var (heroes, relics) = (player.Profile.GuildWarDefenderTeamInfo?.HeroIds ?? [], player.Profile.GuildWarDefenderTeamInfo?.RelicIds ?? []);
            List<Profile.Hero> chosen = [.. heroes.Select(hero => player.Heroes.GetValueOrDefault(hero)).OfType<Profile.Hero>()];
            // Players who have chosen nobody are defended by their strongest heroes.
            if (chosen.Count == 0) chosen = [.. player.Heroes.Values.Where(hero => hero.ConfigHero is not null).OrderByDescending(hero => hero.Power).Take(activity.GuardianHeroesMax)];
            return new(player.Card, chosen, [.. chosen.Select(_ => false)], 0, activity.AttacksPerMatch, [.. relics.Select(relic => player.Relics.GetValueOrDefault(relic)).OfType<Profile.Relic>()]);
        }
    }

    /// <summary>Updates the copy of a match in the player's profile. Players who joined the guild later see none.</summary>
    public static void Show(this Player player, string id, SharedGuildWar match)
    {
        if (match.ActivityId is not { } activity) return;
        var info = (player.Profile.GuildWars ??= []).GetValueOrDefault(activity)
            ?? new(activity, GuildWarInfoState.NotStarted, match.EndTime, "", previousMatchResultsViewed: true, seasonResultsViewed: true, []);
        player.Profile.GuildWars[activity] = info;
        if (info.CurrentMatch is { } previous && previous.MatchId != id) (info.PreviousMatchId, info.PreviousMatchResultsViewed) = (previous.MatchId, false);
        info.ExpectedNextMatchTime = match.EndTime;
        if (match.SideOf(player.Id) is not { Guild: { } ownGuild } ownSide || match.OpponentsOf(player.Id) is not { Guild: { } opponentGuild } opponents) return;
        info.State = GuildWarInfoState.MatchReady;
        var participant = ownSide.Find(player.Id)!;
        info.CurrentMatch = new(id, activity, ownGuild, opponentGuild, ownSide.RemainingAttacks, opponents.RemainingAttacks, opponents.KilledHeroes, ownSide.KilledHeroes,
            match.StartTime ?? match.EndTime, match.EndTime, participant.RemainingAttacks, participant.WavesCleared);
    }
}
