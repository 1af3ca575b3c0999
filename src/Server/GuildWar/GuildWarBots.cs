using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>How bots fight in guild wars. Their attacks are planned when a match begins, and some happen while players look on.</summary>
internal static class GuildWarBots
{
    private const int Hour = 60 * 60, ShortestAttack = 90, LongestAttack = 170, ShortestPause = 70, LongestPause = 170;

    /// <summary>The last hours of a match. Until then each bot keeps an attack, and each player finds untouched opponents of the own strength.</summary>
    private const int FinalHours = 3;

    private const int ReservedDefenders = 2, MostKills = 3;

    /// <summary>From this lead on, the bots of a guild hardly win any more, so that players decide the match.</summary>
    private const int LargestLead = 3;

    public static void PlanMatch(SharedGuildWar match, string id, GameState game)
    {
        var (start, end) = (match.StartTime!.ToDateTime().UnixSeconds, match.EndTime.ToDateTime().UnixSeconds);
        var final = end - FinalHours * Hour;
        foreach (var player in match.Sides.SelectMany(static side => side.Players).Where(player => game.IsActiveBot(player.SocialBasicInfo.GamerId)))
            for (var attack = 0; attack < player.RemainingAttacks; attack++)
                game.PlanAt<AttackInGuildWar>(id, attack == 0 ? game.Random.NextInt64(final, end - LongestAttack) : game.Random.NextInt64(start, final),
                    player.SocialBasicInfo.GamerId);
        game.PlanAt<EndGuildWarMatch>(id, end);
        foreach (var (news, time) in new[] { (GuildNews.WarBegins, start), (GuildNews.WarHalfTime, (start + end) / 2), (GuildNews.WarLastHour, end - Hour) })
            if (time >= game.UnixSeconds || news == GuildNews.WarBegins) game.PlanAt<AnnounceGuildWarTime>(id, time, target: news);
    }

    /// <summary>Lets a bot attack soon, since a player is looking.</summary>
    /// <param name="side">The guild that attacks.</param>
    public static void PlanNextAttack(string id, string side, GameState game)
    {
        if (!game.IsPlanned<StageGuildWarAttack>(id)) game.Plan<StageGuildWarAttack>(id, ShortestPause, LongestPause, target: side);
    }

    /// <summary>Begins an attack, or performs all of it if it would be over by now.</summary>
    /// <param name="time">When it begins, in Unix seconds.</param>
    /// <param name="reserve">The number of attacks that the bot keeps.</param>
    public static void Attack(SharedGuildWar match, string id, GuildWarPlayerInfo attacker, long time, int reserve, GameState game)
    {
        match.UnlockExpired(time, game);
        if (attacker.RemainingAttacks <= reserve || PickDefender(match, attacker, time, game) is not { } defender) return;
        attacker.RemainingAttacks--;
        var (bot, end) = (attacker.SocialBasicInfo.GamerId, time + game.Random.Next(ShortestAttack, LongestAttack));
        if (end <= game.UnixSeconds)
        {
            End(match, attacker, defender, game);
            return;
        }
        defender.Attacker = attacker.SocialBasicInfo;
        match.OpponentsOf(bot).LockedUntil[defender.SocialBasicInfo.GamerId] = end;
        game.PlanAt<EndGuildWarAttack>(id, end, bot, defender.SocialBasicInfo.GamerId);
        if (!game.IsBot(defender.SocialBasicInfo.GamerId)) SayInGuildWar.PlanWordTo(defender, match, id, GuildWarLines.DefendersAttacked, game);
    }

    /// <summary>Defeats some of the heroes, and returns how many.</summary>
    public static int End(SharedGuildWar match, GuildWarPlayerInfo attacker, GuildWarPlayerInfo defender, GameState game)
    {
        var bot = attacker.SocialBasicInfo.GamerId;
        var lead = KillsOfBots(match.SideOf(bot)!, game) - KillsOfBots(match.OpponentsOf(bot), game);
        var kills = lead >= LargestLead ? game.Random.Next(0, 2)
            : lead <= -LargestLead ? game.Random.Next(2, MostKills + 1)
            : game.Random.Next(0, MostKills + 1);
        var before = attacker.WavesCleared;
        for (; kills > 0 && !defender.IsDefeated; kills--)
        {
            defender.HeroesKilled[defender.GetFirstAvailableIndex()] = true;
            attacker.WavesCleared++;
        }
        match.Credit(bot, attacker.WavesCleared - before, game);
        return attacker.WavesCleared - before;
    }

    public static bool IsFinal(SharedGuildWar match, long time) => time >= match.EndTime.ToDateTime().UnixSeconds - FinalHours * Hour;

    private static int KillsOfBots(GuildWarSide side, GameState game) =>
        side.Players.Where(player => game.IsBot(player.SocialBasicInfo.GamerId)).Sum(static player => player.WavesCleared);

    private static GuildWarPlayerInfo? PickDefender(SharedGuildWar match, GuildWarPlayerInfo attacker, long time, GameState game)
    {
        var bot = attacker.SocialBasicInfo.GamerId;
        var (own, opponents) = (match.SideOf(bot)!, match.OpponentsOf(bot));
        HashSet<GuildWarPlayerInfo> reserved = [];
        if (!IsFinal(match, time))
            foreach (var player in own.Players.Where(player => player.RemainingAttacks > 0 && !game.IsBot(player.SocialBasicInfo.GamerId)))
                reserved.UnionWith(opponents.Players.Where(other =>
                    other.IsAvailableForAttack && other.GetKilledCount() == 0 && !reserved.Contains(other))
                    .OrderBy(other => Distance(other, player)).Take(ReservedDefenders));
        var open = opponents.Players.Where(other => other.IsAvailableForAttack && !reserved.Contains(other))
            .OrderBy(other => Distance(other, attacker)).Take(3).ToList();
        return open.Count == 0 ? null : game.Pick(open);
    }

    private static int Distance(GuildWarPlayerInfo one, GuildWarPlayerInfo other) => Math.Abs(StrengthOf(one) - StrengthOf(other));

    private static int StrengthOf(GuildWarPlayerInfo player) => player.Heroes.Sum(static hero => hero.Level);
}
