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

    /// <summary>When a friend calls the player for the first time, in seconds.</summary>
    private const int EarliestCall = 2 * 60, LatestCall = 9 * 60;

    /// <summary>How many levels a boss of a friend is above the player at most.</summary>
    private const int HighestDifference = 3;

    /// <summary>More than a player finds at once. Each winner who has to be loaded takes some milliseconds.</summary>
    private const int DeletedAtOnce = 20;

    /// <summary>The least time that is left for bosses of friends.</summary>
    private static readonly TimeSpan ShortestHunt = TimeSpan.FromHours(4);

    /// <summary>How long a lost boss stays on the list, so that the player learns of it.</summary>
    private static readonly TimeSpan LostBossLifetime = TimeSpan.FromDays(1);

    /// <summary>How long a boss is kept for players who were away.</summary>
    private static readonly TimeSpan OldestBoss = TimeSpan.FromDays(7);

    /// <summary>Creates a boss for a player.</summary>
    /// <param name="level">Counted from 0.</param>
    /// <param name="latest">When it escapes at the latest.</param>
    public static SharedRaidBoss Spawn(Player finder, string configId, int level, DateTime? latest = null)
    {
        var game = finder.Game;
        var isFrenzied = latest is not null && game.Config.RaidBosses[configId] is { IsHighScoreMode: false, IsMultiBoss: false }
            && game.Random.Next(FrenzyChance) == 0;
        var id = Guid.NewGuid().ToString("N") + (isFrenzied ? Frenzy : "");
        var shared = Create(game, id, configId, level + (isFrenzied ? FrenzyLevels : 0), latest);
        shared.Participants.Add(new(finder.Card, battles: 0, rallied: false));
        shared.CopyTo(finder);
        return shared;
    }

    /// <summary>Creates all bosses of a series for a player, in their order.</summary>
    /// <param name="level">Counted from 0. By default, each boss has the level of the best team that is left for it, since heroes fight only once.</param>
    /// <param name="latest">When they escape at the latest.</param>
    public static List<SharedRaidBoss> Spawn(Player finder, Config.MultiBoss series, int? level = null, DateTime? latest = null)
    {
        var bosses = series.RaidBossIds.Select((id, place) => Spawn(finder, id, level ?? LevelOf(finder, team: place), latest)).ToList();
        var ids = bosses.ConvertAll(static boss => boss.Boss.Id);
        (finder.Profile.MultiBosses ??= []).Add(new MultiBoss($"{series.MultiBossId}-{ids[0]}", ids));
        return bosses;
    }

    /// <summary>
    /// Updates the player's list. Each boss of an open activity appears again when the player has finished with the last one. Guild mates and
    /// friends find further ones: see <see cref="GuildRaidBosses"/> and <see cref="CallToRaidBoss"/>.
    /// </summary>
    public static void UpdateRaidBosses(this Player player)
    {
        DeleteOld(player.Game);
        var bosses = player.Profile.RaidBosses ??= [];
        UpdateListed(bosses, player);
        SpawnMissing(bosses, player);
        SpawnSeries(player);
        player.JoinGuildBosses();
        if (!player.Game.IsPlanned<CallToRaidBoss>(player.Id)) player.Game.Plan<CallToRaidBoss>(player.Id, EarliestCall, LatestCall);
        player.Game.PerformDue(player.Id);
    }

    /// <summary>Lets a bot find a boss that is not too strong for the player, and call the player to it.</summary>
    public static void CallToRaidBoss(this Player player, SocialBasicInfo finder)
    {
        var game = player.Game;
        var kinds = game.Config.RaidBosses.Values.Where(boss => boss is { GuildOnly: false, IsHighScoreMode: false, MaxParticipants: > 1 }
            && boss.RaidBossActivity is { MaxRallyFriends: > 0 } && ClosingTime(boss, player) > game.Now + ShortestHunt).ToList();
        if (kinds.Count == 0) return;
        var kind = game.Pick(kinds);
        var shared = Create(game, Guid.NewGuid().ToString("N"), kind.RaidBossId, Math.Min(finder.LeaderLevel, LevelOf(player) + HighestDifference),
            ClosingTime(kind, player));
        shared.Participants.Add(new(finder, battles: 0, rallied: false));
        shared.PlanBattles(finder, game);
        shared.Invite(player, finder);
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
        foreach (var id in group.RaidBosses) game.DeleteRaidBoss(id);
    }

    public static void DeleteRaidBoss(this GameState game, string id)
    {
        game.RemoveShared<SharedRaidBoss>(id);
        game.RemoveShared<Agenda>(id);
        game.Database.Run("DELETE FROM raid_bosses WHERE id = ?1", id);
    }

    internal static SharedRaidBoss Create(GameState game, string id, string configId, int level, DateTime? latest)
    {
        var config = game.Config.RaidBosses[configId];
        var escape = game.Now.AddSeconds(config.LifespanSeconds);
        if (escape > latest) escape = latest.Value;
        var boss = new RaidBoss(id, configId, game.Time, DateTimeUTC.FromDateTime(escape),
            Math.Clamp(level, 0, game.Config.RaidBossCurves[config.HealthCurveId].Count - 1),
            totalAttacks: 0, totalBattles: 0, attackedByMe: false, participants: 0, isShareable: config.MaxParticipants > 1 && !config.GuildOnly,
                rallyAchieved: false)
        { Revision = 1 };
        boss.Setup(game.Config, game.Now);
        boss.CurrentHealthAsDouble = boss.MaxHealth;
        game.Database.Run("INSERT OR REPLACE INTO raid_bosses (id, escapes) VALUES (?1, ?2)", id, escape.UnixSeconds);
        return game.AddShared(id, new SharedRaidBoss(boss, [], []));
    }

    /// <summary>Deletes bosses that escaped long ago. Winners who haven't claimed their rewards get them by letter.</summary>
    private static void DeleteOld(GameState game)
    {
        // The machine's clock may have been ahead.
        var latest = game.UnixSeconds + game.Config.RaidBosses.Values.Select(static boss => (long)boss.LifespanSeconds).DefaultIfEmpty().Max();
        game.Database.Run("UPDATE raid_bosses SET escapes = ?1 WHERE escapes > ?1", latest);
        foreach (var id in game.Database.All("SELECT id FROM raid_bosses WHERE escapes < ?1 ORDER BY escapes LIMIT ?2", static row => row.GetString(0),
            game.UnixSeconds - (long)OldestBoss.TotalSeconds, DeletedAtOnce))
        {
            var shared = game.FindShared<SharedRaidBoss>(id);
            // This release lacks the boss and its rewards, or another boss of the series. A later one may have them again.
            if (shared is { Boss.ConfigRaidBoss: null } || shared?.Boss.EscapeTime.ToDateTime() > game.Now)
            {
                game.Database.Run("UPDATE raid_bosses SET escapes = ?2 WHERE id = ?1", id, game.UnixSeconds);
                continue;
            }
            shared?.SendRewards(game);
            game.DeleteRaidBoss(id);
        }
    }

    private static void UpdateListed(List<RaidBoss> bosses, Player player)
    {
        var game = player.Game;
        foreach (var listed in bosses.ToArray())
        {
            if (!bosses.Contains(listed)) continue;
            if (RaidBosses.Find(player, listed.Id) is not { } shared) bosses.Remove(listed);
            else if (IsForgotten(shared.CopyTo(player), shared.FindParticipant(player.Id), player))
                shared.Close(player);
        }
        foreach (var group in player.Profile.MultiBosses?.FindAll(group => !bosses.Exists(boss => group.RaidBosses.Contains(boss.Id))) ?? [])
        {
            player.Profile.MultiBosses!.Remove(group);
            player.Profile.MultiBossBlockedItems?.Remove(group.Id);
        }
    }

    /// <summary>Whether the player can't fight a boss any more, and needn't learn of its escape.</summary>
    private static bool IsForgotten(RaidBoss boss, RBParticipant? participant, Player player)
    {
        // Scored bosses never escape. They stay until the player has claimed the rewards, if there are any.
        if (boss.ConfigRaidBoss is { IsHighScoreMode: true, ObjectiveIds: var ids })
            return !boss.IsOngoing && !ids.Exists(id => boss.HasMet(player.Game.Config.RaidBossObjectives[id], player.Id, participant));
        var (state, profile) = (boss.GetState(), player.Profile);
        var series = profile.MultiBosses?.Find(group => group.RaidBosses.Contains(boss.Id))?.RaidBosses ?? [boss.Id];
        var hasFought = profile.RaidBosses!.Exists(other => other.AttackedByMe && series.Contains(other.Id));
        var lifetime = state == RaidBoss.State.Escaped && !hasFought ? TimeSpan.Zero : LostBossLifetime;
        return state != RaidBoss.State.Victory && boss.EscapeTime.ToDateTime() + lifetime < player.Game.Now;
    }

    private static void SpawnMissing(List<RaidBoss> bosses, Player player)
    {
        foreach (var boss in player.Game.Config.RaidBosses.Values.Where(static boss => boss is { IsMultiBoss: false, GuildOnly: false }))
        {
            if (ClosingTime(boss, player) is not { } end) continue;
            // Bosses of friends come in addition.
            if (!bosses.Exists(listed => listed.ConfigId == boss.RaidBossId && listed.SharedByGamer is null
                && listed.GetState() is not (RaidBoss.State.Escaped or RaidBoss.State.Killed or RaidBoss.State.Full)))
            {
                Spawn(player, boss.RaidBossId, LevelOf(player), end);
                player.TellGuild(BotLines.RaidBoss);
            }
        }
    }

    private static void SpawnSeries(Player player)
    {
        var (profile, game) = (player.Profile, player.Game);
        foreach (var series in game.Config.MultiBosses.Values)
        {
            if (profile.RaidBosses!.Exists(boss => series.RaidBossIds.Contains(boss.ConfigId))
                || ClosingTime(game.Config.RaidBosses[series.RaidBossIds[0]], player) is not { } end) continue;
            Spawn(player, series, latest: end);
        }
    }

    /// <summary>Returns the average level of the player's best heroes, counted from 0.</summary>
    /// <param name="team">0 for the best team, 1 for the best one without its heroes, and so on.</param>
    internal static int LevelOf(Player player, int team = 0) =>
        (int)player.Heroes.Values.Select(static hero => hero.Level).OrderDescending().Skip(team * TeamSize).Take(TeamSize).DefaultIfEmpty().Average();

    /// <summary>Whether the player can meet this kind of boss at the moment.</summary>
    internal static bool IsActive(Config.RaidBoss boss, Player player) => ClosingTime(boss, player) is not null;

    /// <returns>Null while the activity is closed to the player.</returns>
    internal static DateTime? ClosingTime(Config.RaidBoss boss, Player player)
    {
        if (!player.Game.Config.RaidBossActivities.TryGetValue(boss.RaidBossActivityId, out var activity) || !player.Allows(activity.Gate2)) return null;
        if (activity.Gate2 is null || Data.FirstEvent(activity.Gate2) is not { } gate) return DateTime.MaxValue;
        return player.Game.Config.GetEventInfo(gate.Id, EventPhases.Main, unionPhases: true)?.EndTime;
    }
}
