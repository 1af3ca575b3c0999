using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.RB;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV.Server;

/// <summary>
/// Raid bosses are shared by all players who fight them. Each player's profile has a copy with that player's own damage.
/// </summary>
public static class RaidBosses
{
    /// <summary>The number of recent attacks that are stored for display.</summary>
    private const int AttacksKept = 20;

    /// <summary>The chance that a bot attacks when it could.</summary>
    private const int BotStrikePercent = 30;

    /// <summary>The limits of a bot's damage, as a share of the usual damage.</summary>
    private const int MinBotDamagePercent = 40, MaxBotDamagePercent = 120;

    /// <summary>The share of the boss's health that bots may take. They never defeat it.</summary>
    private const double MaxBotHealthShare = 0.2;

    /// <summary>The least time between two attacks of bots while no player attacks.</summary>
    private const int BotPauseSeconds = 20;

    /// <summary>The usual damage of these attacks, as a share of the boss's full health.</summary>
    private const double CalledBotHealthShare = 0.03;

    /// <summary>How long an escaped boss stays on the list, so that the player learns of it.</summary>
    private static readonly TimeSpan LostBossLifetime = TimeSpan.FromDays(1);

    /// <summary>Creates a boss for a player.</summary>
    /// <param name="level">Counted from 0.</param>
    /// <param name="latest">When it escapes at the latest.</param>
    public static SharedRaidBoss Spawn(Player finder, string configId, int level, DateTime? latest = null)
    {
        var game = finder.Game;
        var config = game.Config.RaidBosses[configId];
        var escape = game.Now.AddSeconds(config.LifespanSeconds);
        var boss = new RaidBoss(Guid.NewGuid().ToString("N"), configId, game.Time, DateTimeUTC.FromDateTime(escape > latest ? latest.Value : escape), level,
            totalAttacks: 0, totalBattles: 0, attackedByMe: false, participants: 0, isShareable: config.MaxParticipants > 1, rallyAchieved: false) { Revision = 1 };
        boss.Setup(game.Config, game.Now);
        boss.CurrentHealthAsDouble = boss.MaxHealth;
        var shared = game.AddShared(boss.Id, new SharedRaidBoss(boss, [new(finder.Card, battles: 0, rallied: false)], []));
        shared.CopyTo(finder);
        return shared;
    }

    /// <returns>Null if the player has no part in it, or the release doesn't know its kind.</returns>
    public static SharedRaidBoss? Find(Player player, string id)
    {
        if (player.Game.FindShared<SharedRaidBoss>(id) is not { } shared || shared.FindParticipant(player.Id) is null) return null;
        shared.Boss.Setup(player.Game.Config, player.Game.Now);
        return shared.Boss.ConfigRaidBoss is null ? null : shared;
    }

    /// <summary>Returns a boss that the player may fight now.</summary>
    /// <exception cref="Refusal">The player can't fight it.</exception>
    public static SharedRaidBoss Require(Player player, string id)
    {
        var shared = RequirePresent(player, id);
        if (shared.IsDefeated) throw new Refusal(ErrorReason.RaidBoss_BossIsDead);
        if (shared.FindParticipant(player.Id)!.Battles == 0 && shared.FighterCount >= shared.Boss.ConfigRaidBoss!.MaxParticipants) throw new Refusal(ErrorReason.RaidBoss_ParticipantListIsFull);
        return shared;
    }

    /// <summary>Returns a boss on the player's list that hasn't escaped. It may be defeated.</summary>
    /// <exception cref="Refusal">There is no such boss.</exception>
    public static SharedRaidBoss RequirePresent(Player player, string id)
    {
        if (Find(player, id) is not { } shared) throw new Refusal(ErrorReason.RaidBoss_BossNotOnList);
        if (shared.Boss.EscapeTime.ToDateTime() < player.Game.Now) throw new Refusal(ErrorReason.RaidBoss_BossHasEscaped);
        return shared;
    }

    extension(SharedRaidBoss shared)
    {
        public int FighterCount => shared.Participants.Count(participant => participant.Battles > 0);

        /// <summary>Bosses that are fought for a score are never defeated.</summary>
        public bool IsDefeated => !shared.Boss.ConfigRaidBoss!.IsHighScoreMode && shared.Boss.CurrentHealthAsDouble <= 0;

        public bool IsClaimedBy(Player player) => shared.Claimed?.Contains(player.Id) == true;

        public RBParticipant? FindParticipant(string gamerId) => shared.Participants.Find(participant => participant.Gamer.GamerId == gamerId);

        /// <summary>Adds a player who was called by another one.</summary>
        public void Invite(Player player, SocialBasicInfo by)
        {
            if (shared.FindParticipant(player.Id) is not null) return;
            shared.Participants.Add(new(player.Card, battles: 0, rallied: true));
            shared.CopyTo(player).SharedByGamer = by;
        }

        /// <summary>
        /// Calls friends and guild mates to the boss, as many as the activity allows. Each one can be called again only after
        /// a while.
        /// </summary>
        public void Rally(Player player, IEnumerable<string> gamerIds)
        {
            var (game, activity) = (player.Game, shared.Boss.RaidBossActivity);
            if (!shared.Boss.IsShareable || shared.Boss.ConfigRaidBoss is { GuildOnly: true }) return;
            var times = player.Profile.FriendLastRBShareTimes ??= [];
            var most = activity is { MaxRallyFriends: > 0 and var limit } ? limit : int.MaxValue;
            foreach (var friend in gamerIds.Distinct().Where(CanCall).Take(most).Select(game.Find).OfType<Player>().ToList())
            {
                shared.Invite(friend, player.Card);
                times[friend.Id] = game.Time;
            }

            bool CanCall(string id) => shared.FindParticipant(id) is null && (player.IsFriendOrGuildMate(id) || game.IsBot(id))
                && !(player.Profile.GetRaidBossCooldownTargetTime(id, activity) > game.Now);
        }

        /// <summary>Subtracts the damage from the boss's health. Excess damage is counted separately.</summary>
        /// <param name="damage">Negative if the boss was healed.</param>
        public void Strike(SocialBasicInfo gamer, double damage, string attackType, GameState game)
        {
            var (boss, participant) = (shared.Boss, shared.FindParticipant(gamer.GamerId)!);
            participant.Gamer = gamer;
            var isScored = boss.ConfigRaidBoss!.IsHighScoreMode;
            var taken = isScored ? damage : Math.Clamp(damage, boss.CurrentHealthAsDouble - boss.MaxHealth, boss.CurrentHealthAsDouble);
            participant.DamageAsDouble += taken;
            if (damage > taken) participant.OverkillDamageAsDouble += damage - taken;
            boss.Revision++;
            if (!isScored) boss.CurrentHealthAsDouble -= taken;
            if (damage > 0) shared.CountAttack(participant, damage, attackType, game);
        }

        /// <summary>Updates the best damage of the participant, the ranking, and the recent attacks.</summary>
        private void CountAttack(RBParticipant participant, double damage, string attackType, GameState game)
        {
            var (boss, gamer) = (shared.Boss, participant.Gamer);
            boss.TotalAttacks++;
            boss.LastStrikeGamer = gamer;
            var current = boss.CurrentTotalDamageAsDoublePerBattleByPlayer ??= [];
            current[gamer.GamerId] = current.GetValueOrDefault(gamer.GamerId) + damage;
            var best = boss.BestTotalDamageAsDoublePerBattleByPlayer ??= [];
            best[gamer.GamerId] = participant.BestTotalDamageAsDoublePerBattle = Math.Max(best.GetValueOrDefault(gamer.GamerId), current[gamer.GamerId]);
            shared.Participants = [.. shared.Participants.OrderByDescending(other => boss.ConfigRaidBoss!.IsHighScoreMode ? other.BestTotalDamageAsDoublePerBattle : other.DamageAsDouble)];
            boss.MostDamageGamer = shared.Participants[0].Gamer;
            shared.Attacks.Add(new(gamer.GamerId, attackType) { DamageAsDouble = damage, Timestamp = game.UnixSeconds });
            if (shared.Attacks.Count > AttacksKept) shared.Attacks.RemoveAt(0);
        }

        /// <summary>Lets a bot attack at random after a player's attack, if the boss is shared.</summary>
        public void LetBotsStrike(double lastDamage, GameState game)
        {
            if (lastDamage <= 0) return;
            var config = shared.Boss.ConfigRaidBoss!;
            var helpers = shared.FindBots(game);
            if (helpers.Count == 0 && !config.GuildOnly && shared.FighterCount < config.MaxParticipants) helpers = [game.Find(game.Pick(game.Rules.Bots).BasicInfo!.GamerId)!];
            shared.LetOneStrike(helpers, lastDamage, game);
        }

        /// <summary>Lets bots that were called to the boss, or have fought it already, attack while players look at it.</summary>
        public void LetCalledBotsStrike(GameState game)
        {
            var last = shared.Attacks.LastOrDefault()?.Timestamp ?? new DateTimeOffset(shared.Boss.SpawnTime.ToDateTime()).ToUnixTimeSeconds();
            if (game.UnixSeconds - last < BotPauseSeconds || shared.Boss.EscapeTime.ToDateTime() < game.Now) return;
            shared.LetOneStrike(shared.FindBots(game), shared.Boss.MaxHealth * CalledBotHealthShare, game);
        }

        private List<Player> FindBots(GameState game) => [.. shared.Participants.Select(static participant => participant.Gamer.GamerId).Where(game.IsBot).Select(game.Find).OfType<Player>()];

        private void LetOneStrike(List<Player> bots, double usualDamage, GameState game)
        {
            if (bots.Count == 0 || game.Random.Next(100) >= BotStrikePercent || shared.Boss.CurrentHealthAsDouble <= 1) return;
            var bot = game.Pick(bots);
            if (shared.FindParticipant(bot.Id) is not { } participant) shared.Participants.Add(participant = new(bot.Card, battles: 0, rallied: false));
            if (participant.Battles == 0)
            {
                if (shared.FighterCount >= shared.Boss.ConfigRaidBoss!.MaxParticipants) return;
                participant.Battles = 1;
                shared.Boss.TotalBattles++;
            }
            var damage = Math.Floor(Math.Min(usualDamage * game.Random.Next(MinBotDamagePercent, MaxBotDamagePercent + 1) / 100, shared.Boss.CurrentHealthAsDouble * MaxBotHealthShare));
            if (damage > 0) shared.Strike(bot.Card, damage, TypeFor(bot), game);
        }

        /// <summary>Updates the copy in a player's profile, and removes it when the player has claimed the rewards.</summary>
        /// <returns>The updated copy.</returns>
        public RaidBoss CopyTo(Player player)
        {
            var copy = Stored.Read(Stored.Write(shared.Boss), new RaidBoss());
            var participant = shared.FindParticipant(player.Id);
            copy.Participants = shared.FighterCount;
            copy.AttackedByMe = participant is { Battles: > 0 };
            if (participant is { BestTotalDamageAsDoublePerBattle: > 0 and var best }) copy.BestDamageAsDoubleByMe = best;
            copy.RallyAchieved = shared.Participants.Exists(static other => other is { Rallied: true, Battles: > 0 });
            copy.IsShareable &= shared.Boss.CurrentHealthAsDouble > 0 && shared.FighterCount < (shared.Boss.ConfigRaidBoss?.MaxParticipants ?? 0);
            copy.Setup(player.Game.Config, player.Game.Now);
            var bosses = player.Profile.RaidBosses ??= [];
            var index = bosses.FindIndex(boss => boss.Id == copy.Id);
            if (index >= 0 && bosses[index].SharedByGamer is { } caller) copy.SharedByGamer = caller;
            if (shared.IsClaimedBy(player)) bosses.RemoveAll(boss => boss.Id == copy.Id);
            else if (index < 0) bosses.Add(copy);
            else bosses[index] = copy;
            return copy;
        }

        /// <summary>Pays a participant for each objective that was met.</summary>
        public void Pay(Player player, RaidBoss copy)
        {
            var (config, participant) = (player.Game.Config, shared.FindParticipant(player.Id)!);
            foreach (var (objective, rewards) in copy.ConfigRaidBoss!.ObjectiveIds.Zip(copy.ConfigRaidBoss.RewardIds))
            {
                if (!participant.HasMet(config.RaidBossObjectives[objective], copy)) continue;
                player.Count(QuestType.RaidBossObjective, objective);
                foreach (var reward in player.Grant(config.RaidBossRewards[rewards].Select(reward => reward.For(config, config.RaidBossObjectives[objective], copy.Level, participant.BestTotalDamageAsDoublePerBattle))))
                    if (reward.Type == LootItemType.Currency) player.Count(QuestType.RaidBossKilledCurrency, reward.Id, reward.Amount);
            }
        }
    }

    /// <summary>
    /// Updates the player's list. Each boss of an open activity appears again when the player has finished with the last one,
    /// a level higher after each victory.
    /// </summary>
    public static void UpdateRaidBosses(this Player player)
    {
        var bosses = player.Profile.RaidBosses ??= [];
        UpdateListed(bosses, player);
        SpawnMissing(bosses, player);
    }

    private static void UpdateListed(List<RaidBoss> bosses, Player player)
    {
        var (game, config) = (player.Game, player.Game.Config);
        foreach (var listed in bosses.ToArray())
        {
            if (config.RaidBosses.ContainsKey(listed.ConfigId) && game.FindShared<SharedRaidBoss>(listed.Id) is { } shared)
            {
                shared.Boss.Setup(config, game.Now);
                if (shared.CopyTo(player).GetState() == RaidBoss.State.Victory || listed.EscapeTime.ToDateTime() + LostBossLifetime > game.Now) continue;
            }
            bosses.RemoveAll(boss => boss.Id == listed.Id);
        }
    }

    private static void SpawnMissing(List<RaidBoss> bosses, Player player)
    {
        var config = player.Game.Config;
        foreach (var boss in config.RaidBosses.Values)
        {
            if (!config.RaidBossActivities.TryGetValue(boss.RaidBossActivityId, out var activity) || ClosingTime(activity, player) is not { } end) continue;
            if (bosses.Exists(listed => listed.ConfigId == boss.RaidBossId && listed.GetState() is not (RaidBoss.State.Escaped or RaidBoss.State.Killed or RaidBoss.State.Full))) continue;
            var level = Math.Min(player.Notes.RaidBossVictories.GetValueOrDefault(boss.RaidBossId), config.RaidBossCurves[boss.HealthCurveId].Count - 1);
            Spawn(player, boss.RaidBossId, level, end);
            player.TellGuild(BotLines.RaidBoss);
        }
    }

    /// <returns>Null while the activity is closed to the player.</returns>
    private static DateTime? ClosingTime(RaidBossActivity activity, Player player)
    {
        if (!player.Allows(activity.Gate2)) return null;
        if (activity.Gate2 is null || Data.FirstEvent(activity.Gate2) is not { } gate) return DateTime.MaxValue;
        return player.Game.Config.GetEventInfo(gate.Id, EventPhases.Main, unionPhases: true)?.EndTime;
    }

    /// <summary>Returns the gem type of the leader's affinity.</summary>
    internal static string TypeFor(Player player)
    {
        var config = player.Game.Config;
        var affinity = config.Heroes.GetValueOrDefault(player.Card.LeaderConfigHeroId)?.AffinityId ?? AffinityID.Fire;
        return config.Board.DefaultGemFamily.MaxRank(affinity, 0)!.GemTypeId;
    }
}
