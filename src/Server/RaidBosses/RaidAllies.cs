using QV.Profile;

namespace QV.Server;

/// <summary>
/// The battles of bots against raid bosses. They are planned with their results when a bot is called, so that they don't depend on how
/// often players look.
/// </summary>
public static class RaidAllies
{
    private const int FirstArrivalSeconds = 2 * 60, LastArrivalSeconds = 15 * 60, MostBattles = 3, ShortestBattleSeconds = 3 * 60,
        LongestBattleSeconds = 8 * 60;

    /// <summary>How many battles a team needs for a boss of its own level.</summary>
    private const double BattlesForBoss = 8;

    /// <summary>The limits of the damage in percent of the usual one.</summary>
    private const int LowestPercent = 70, HighestPercent = 125;

    /// <summary>The least part of the health that bots leave to the players.</summary>
    private const double LeftHealth = 0.02;

    /// <summary>After this time bots may defeat a boss that a player has fought.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromHours(1);

    extension(SharedRaidBoss shared)
    {
        /// <summary>Lets a bot arrive after some minutes, and fight some battles that are as hard as those of a team of its level.</summary>
        /// <param name="within">The time in which the bot arrives. By default, some minutes.</param>
        public void PlanBattles(SocialBasicInfo bot, GameState game, TimeSpan? within = null)
        {
            var time = game.UnixSeconds + (within is { } span ? game.Random.Next((int)span.TotalSeconds)
                : game.Random.Next(FirstArrivalSeconds, LastArrivalSeconds + 1));
            var battles = 1 + game.Random.Next(MostBattles);
            for (var i = 0; i < battles; i++)
            {
                game.PlanAt<FightRaidBoss>(shared.Boss.Id, time, bot.GamerId).Amount = shared.DamageOf(bot, game);
                time += game.Random.Next(ShortestBattleSeconds, LongestBattleSeconds + 1);
            }
        }

        /// <summary>Lets a bot strike, unless the boss is defeated, has escaped or is full by then.</summary>
        /// <param name="time">Unix seconds.</param>
        public void FightAs(string botId, double damage, long time, GameState game)
        {
            var (boss, moment) = (shared.Boss, DateTimeOffset.FromUnixTimeSeconds(time).UtcDateTime);
            if (shared.FindParticipant(botId) is not { } participant || shared.IsDefeated || moment > boss.EscapeTime.ToDateTime()
                || (participant.Battles == 0 && shared.IsFull)) return;
            var mayDefeat = boss.ConfigRaidBoss!.IsHighScoreMode
                || (moment - boss.SpawnTime.ToDateTime() >= Patience && shared.Participants.Exists(other => other.Battles > 0
                    && !game.IsBot(other.Gamer.GamerId)));
            if (!mayDefeat) damage = Math.Min(damage, boss.CurrentHealthAsDouble - Math.Ceiling(boss.MaxHealth * LeftHealth));
            if (damage <= 0) return;
            shared.CountBattle(participant.Gamer);
            shared.Strike(participant.Gamer, damage, RaidBosses.TypeFor(participant.Gamer, game.Config), time);
        }

        private double DamageOf(SocialBasicInfo bot, GameState game)
        {
            var health = game.Config.RaidBossCurves[shared.Boss.ConfigRaidBoss!.HealthCurveId];
            var usual = health[Math.Clamp(bot.LeaderLevel, 0, health.Count - 1)].Multiplier / BattlesForBoss;
            return Math.Floor(Math.Max(usual, 1) * game.Random.Next(LowestPercent, HighestPercent + 1) / 100);
        }
    }
}
