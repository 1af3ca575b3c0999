using QV.Config;
using QV.Profile;
using QV.Protocol.RB;
using MultiBoss = QV.Profile.MultiBoss;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV.Server;

/// <summary>Decides when raid bosses appear on a player's list, and when they leave it.</summary>
public static class RaidSpawns
{
    private const string Frenzy = "frenzy";

    /// <summary>One boss in this many is frenzied, and these levels higher.</summary>
    private const int FrenzyChance = 8, FrenzyLevels = 3;

    /// <summary>The heroes that decide how strong a player is.</summary>
    private const int TeamSize = 5;

    private const int FirstCallMinutes = 8, ShortestCallMinutes = 60, LongestCallMinutes = 180;

    /// <summary>How many levels a boss of a friend is above the player at most.</summary>
    private const int HighestDifference = 3;

    /// <summary>The number of guild mates who fight a boss of their guild.</summary>
    private const int FightingMates = 10;

    /// <summary>How long an escaped boss stays on the list, so that the player learns of it.</summary>
    private static readonly TimeSpan LostBossLifetime = TimeSpan.FromDays(1);

    /// <summary>How long a boss is kept for players who were away.</summary>
    private static readonly TimeSpan OldestBoss = TimeSpan.FromDays(7);

    /// <summary>Creates a boss for a player.</summary>
    /// <param name="level">Counted from 0.</param>
    /// <param name="latest">When it escapes at the latest.</param>
    public static SharedRaidBoss Spawn(Player finder, string configId, int level, DateTime? latest = null)
    {
        var game = finder.Game;
        var isFrenzied = latest is not null && game.Config.RaidBosses[configId] is { IsHighScoreMode: false, IsMultiBoss: false } && game.Random.Next(FrenzyChance) == 0;
        var id = Guid.NewGuid().ToString("N") + (isFrenzied ? Frenzy : "");
        var shared = Create(game, id, configId, level + (isFrenzied ? FrenzyLevels : 0), latest);
        shared.Participants.Add(new(finder.Card, battles: 0, rallied: false));
        shared.CopyTo(finder);
        return shared;
    }

    /// <summary>
    /// Updates the player's list. Each boss of an open activity appears again when the player has finished with the last one. Guild mates and
    /// friends find further ones.
    /// </summary>
    public static void UpdateRaidBosses(this Player player)
    {
        var bosses = player.Profile.RaidBosses ??= [];
        UpdateListed(bosses, player);
        SpawnMissing(bosses, player);
        SpawnSeries(player);
        JoinGuildBosses(player);
        LetFriendsCall(player);
    }

    /// <summary>Removes a series from the player's list when all of its bosses are over.</summary>
    public static void CloseSeries(this Player player, string bossId)
    {
        var (profile, game) = (player.Profile, player.Game);
        if (profile.MultiBosses?.Find(group => group.RaidBosses.Contains(bossId)) is not { } group) return;
        if (profile.RaidBosses!.Exists(boss => group.RaidBosses.Contains(boss.Id) && !boss.ShouldNotClaim)) return;
        profile.RaidBosses.RemoveAll(boss => group.RaidBosses.Contains(boss.Id));
        profile.MultiBosses.Remove(group);
        profile.MultiBossBlockedItems?.Remove(group.Id);
        foreach (var id in group.RaidBosses) game.RemoveShared<SharedRaidBoss>(id);
    }

    private static SharedRaidBoss Create(GameState game, string id, string configId, int level, DateTime? latest)
    {
        var config = game.Config.RaidBosses[configId];
        var escape = game.Now.AddSeconds(config.LifespanSeconds);
        if (escape > latest) escape = latest.Value;
        var boss = new RaidBoss(id, configId, game.Time, DateTimeUTC.FromDateTime(escape), Math.Clamp(level, 0, game.Config.RaidBossCurves[config.HealthCurveId].Count - 1),
            totalAttacks: 0, totalBattles: 0, attackedByMe: false, participants: 0, isShareable: config.MaxParticipants > 1 && !config.GuildOnly, rallyAchieved: false) { Revision = 1 };
        boss.Setup(game.Config, game.Now);
        boss.CurrentHealthAsDouble = boss.MaxHealth;
        DeleteOld(game, id, escape);
        return game.AddShared(id, new SharedRaidBoss(boss, [], [], []));
    }

    private static void DeleteOld(GameState game, string newId, DateTime escape)
    {
        var calendar = game.Shared<RaidBossCalendar>("").Escapes;
        var oldest = game.UnixSeconds - (long)OldestBoss.TotalSeconds;
        foreach (var (id, _) in calendar.Where(entry => entry.Value < oldest).ToList())
        {
            game.RemoveShared<SharedRaidBoss>(id);
            calendar.Remove(id);
        }
        calendar[newId] = new DateTimeOffset(escape).ToUnixTimeSeconds();
    }

    private static void UpdateListed(List<RaidBoss> bosses, Player player)
    {
        var game = player.Game;
        foreach (var listed in bosses.ToArray())
        {
            if (!bosses.Contains(listed)) continue;
            if (RaidBosses.Find(player, listed.Id) is not { } shared) bosses.Remove(listed);
            else if (shared.CopyTo(player).GetState() != RaidBoss.State.Victory && listed.EscapeTime.ToDateTime() + LostBossLifetime < game.Now) shared.Close(player);
        }
        // Series whose bosses are gone.
        player.Profile.MultiBosses?.RemoveAll(group => !bosses.Exists(boss => group.RaidBosses.Contains(boss.Id)));
    }

    private static void SpawnMissing(List<RaidBoss> bosses, Player player)
    {
        foreach (var boss in player.Game.Config.RaidBosses.Values.Where(static boss => boss is { IsMultiBoss: false, GuildOnly: false }))
        {
            if (ClosingTime(boss, player) is not { } end) continue;
            // Bosses of friends come in addition.
            if (!bosses.Exists(listed => listed.ConfigId == boss.RaidBossId && listed.SharedByGamer is null && listed.GetState() is not (RaidBoss.State.Escaped or RaidBoss.State.Killed or RaidBoss.State.Full)))
                Spawn(player, boss.RaidBossId, LevelOf(player), end);
        }
    }

    private static void SpawnSeries(Player player)
    {
        var (profile, game) = (player.Profile, player.Game);
        foreach (var series in game.Config.MultiBosses.Values)
        {
            if (profile.RaidBosses!.Exists(boss => series.RaidBossIds.Contains(boss.ConfigId)) || ClosingTime(game.Config.RaidBosses[series.RaidBossIds[0]], player) is not { } end) continue;
            var ids = series.RaidBossIds.ConvertAll(id => Spawn(player, id, LevelOf(player), end).Boss.Id);
            (profile.MultiBosses ??= []).Add(new MultiBoss($"{series.MultiBossId}-{ids[0]}", ids));
        }
    }

    /// <summary>A mate finds one boss a day for the whole guild. Others fight it over the day.</summary>
    private static void JoinGuildBosses(Player player)
    {
        var game = player.Game;
        if (player.Profile.GuildBasicInfo?.GuildId is not { } guild || player.Profile.GuildMembers is not { } members) return;
        var mates = members.FindAll(mate => mate.GamerId != player.Id);
        if (mates.Count == 0) return;
        foreach (var boss in game.Config.RaidBosses.Values.Where(static boss => boss.GuildOnly))
        {
            if (ClosingTime(boss, player) is not { } end) continue;
            var id = $"{boss.RaidBossId}-{guild}-{game.Now:yyyyMMdd}";
            var shared = game.FindShared<SharedRaidBoss>(id);
            if (shared is null)
            {
                var finder = game.Pick(mates);
                shared = Create(game, id, boss.RaidBossId, LevelOf(player), end);
                foreach (var mate in mates.Where(mate => game.IsBot(mate.GamerId)).OrderByDescending(mate => mate.GamerId == finder.GamerId).Take(FightingMates))
                {
                    shared.Participants.Add(new(mate, battles: 0, rallied: mate.GamerId != finder.GamerId));
                    shared.PlanBattles(mate, game, mate.GamerId == finder.GamerId ? TimeSpan.FromMinutes(1) : TimeSpan.FromSeconds(boss.LifespanSeconds));
                }
                shared.Boss.FirstStrikeGamer = finder;
            }
            if (shared.FindParticipant(player.Id) is null && !shared.IsClaimedBy(player) && shared.CatchUp(game)) shared.Invite(player, shared.Boss.FirstStrikeGamer ?? game.Pick(mates));
        }
    }

    /// <summary>Every few hours a friend or guild mate finds a boss, and calls the player.</summary>
    private static void LetFriendsCall(Player player)
    {
        var (game, notes) = (player.Game, player.Notes);
        if (notes.NextRaidCall is not > 0)
        {
            notes.NextRaidCall = game.UnixSeconds + game.Random.Next(1, FirstCallMinutes + 1) * 60;
            return;
        }
        if (notes.NextRaidCall > game.UnixSeconds) return;
        var friends = player.Friends.Keys.Concat(player.Profile.GuildMembers?.Select(static mate => mate.GamerId) ?? []).Where(game.IsBot).Distinct().ToList();
        var kinds = game.Config.RaidBosses.Values.Where(boss => boss is { GuildOnly: false, IsHighScoreMode: false, MaxParticipants: > 1 } && ClosingTime(boss, player) is not null).ToList();
        if (friends.Count == 0 || kinds.Count == 0 || game.Find(game.Pick(friends)) is not { } finder) return;
        notes.NextRaidCall = game.UnixSeconds + game.Random.Next(ShortestCallMinutes, LongestCallMinutes + 1) * 60;
        var kind = game.Pick(kinds);
        var shared = Create(game, Guid.NewGuid().ToString("N"), kind.RaidBossId, Math.Min(finder.Card.LeaderLevel, LevelOf(player) + HighestDifference), ClosingTime(kind, player));
        shared.Participants.Add(new(finder.Card, battles: 0, rallied: false));
        shared.Boss.FirstStrikeGamer = finder.Card;
        shared.PlanBattles(finder.Card, game);
        shared.Invite(player, finder.Card);
    }

    /// <summary>Returns the average level of the player's best heroes, counted from 0.</summary>
    private static int LevelOf(Player player) => (int)player.Heroes.Values.Select(static hero => hero.Level).OrderDescending().Take(TeamSize).DefaultIfEmpty().Average();

    /// <returns>Null while the activity is closed to the player.</returns>
    private static DateTime? ClosingTime(Config.RaidBoss boss, Player player)
    {
        if (!player.Game.Config.RaidBossActivities.TryGetValue(boss.RaidBossActivityId, out var activity) || !player.Allows(activity.Gate2)) return null;
        if (activity.Gate2 is null || Data.FirstEvent(activity.Gate2) is not { } gate) return DateTime.MaxValue;
        return player.Game.Config.GetEventInfo(gate.Id, EventPhases.Main, unionPhases: true)?.EndTime;
    }
}
