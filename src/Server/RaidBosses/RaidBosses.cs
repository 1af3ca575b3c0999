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

    /// <summary>Returns a boss in its current state, with all battles of bots until now.</summary>
    /// <returns>Null if the player has no part in it, or the release doesn't know its kind.</returns>
    public static SharedRaidBoss? Find(Player player, string id) =>
        player.Game.FindShared<SharedRaidBoss>(id) is { } shared && shared.FindParticipant(player.Id) is not null && shared.CatchUp(player.Game)
            ? shared : null;

    /// <summary>Returns a boss that the player may fight now.</summary>
    /// <exception cref="Refusal">The player can't fight it.</exception>
    public static SharedRaidBoss Require(Player player, string id)
    {
        var shared = RequirePresent(player, id);
        if (shared.IsDefeated) throw new Refusal(ErrorReason.RaidBoss_BossIsDead);
        if (shared.FindParticipant(player.Id)!.Battles == 0 && shared.IsFull) throw new Refusal(ErrorReason.RaidBoss_ParticipantListIsFull);
        return shared;
    }

    /// <summary>Returns a boss on the player's list that hasn't escaped. It may be defeated.</summary>
    /// <exception cref="Refusal">There is no such boss.</exception>
    public static SharedRaidBoss RequirePresent(Player player, string id)
    {
        if (Find(player, id) is not { } shared || shared.IsClaimedBy(player)) throw new Refusal(ErrorReason.RaidBoss_BossNotOnList);
        if (!shared.IsDefeated && shared.Boss.EscapeTime.ToDateTime() < player.Game.Now)
            throw new Refusal(RaidSpawns.IsActive(shared.Boss.ConfigRaidBoss!, player) ? ErrorReason.RaidBoss_BossHasEscaped
                : ErrorReason.RaidBoss_ActivityIsInactive);
        return shared;
    }

    extension(SharedRaidBoss shared)
    {
        /// <summary>Carries out the battles of bots until now.</summary>
        /// <returns>False if the release doesn't know this kind of boss.</returns>
        public bool CatchUp(GameState game)
        {
            if (shared.Boss.ConfigRaidBoss is null) return false;
            shared.Boss.Resume(game);
            shared.Boss.LimitHealth();
            game.PerformDue(shared.Boss.Id);
            shared.UpdateCards(game);
            return true;
        }

        /// <summary>Shows all who fight with their current names and leaders, also while they make no new attack.</summary>
        private void UpdateCards(GameState game)
        {
            var (boss, revision) = (shared.Boss, shared.Boss.Revision);
            foreach (var participant in shared.Participants) participant.Gamer = Latest(participant.Gamer);
            if (boss.FirstStrikeGamer is { } first) boss.FirstStrikeGamer = Latest(first);
            if (boss.LastStrikeGamer is { } last) boss.LastStrikeGamer = Latest(last);
            if (boss.MostDamageGamer is { } best) boss.MostDamageGamer = Latest(best);

            SocialBasicInfo Latest(SocialBasicInfo card)
            {
                if (game.FindCard(card.GamerId) is not { } latest || LookOf(latest) == LookOf(card)) return card;
                boss.Revision = revision + 1;
                return latest;
            }
        }

        public int FighterCount => shared.Participants.Count(participant => participant.Battles > 0);

        public bool IsFull => shared.FighterCount >= shared.Boss.ConfigRaidBoss!.MaxParticipants;

        /// <summary>Bosses that are fought for a score are never defeated.</summary>
        public bool IsDefeated => !shared.Boss.ConfigRaidBoss!.IsHighScoreMode && shared.Boss.CurrentHealthAsDouble <= 0;

        public bool IsClaimedBy(Player player) => shared.Claimed?.Contains(player.Id) == true;

        public RBParticipant? FindParticipant(string gamerId) => shared.Participants.Find(participant => participant.Gamer.GamerId == gamerId);

        /// <summary>Adds a player.</summary>
        /// <param name="by">Who has called the player, if anybody.</param>
        public void Invite(Player player, SocialBasicInfo? by)
        {
            if (shared.FindParticipant(player.Id) is not null) return;
            shared.Participants.Add(new(player.Card, battles: 0, rallied: true));
            // Bots have no list of bosses. Their battles are planned at once.
            if (player.Game.IsBot(player.Id)) shared.PlanBattles(player.Card, player.Game);
            else shared.CopyTo(player).SharedByGamer = by;
        }

        /// <summary>
        /// Calls friends and guild mates to the boss, as many as the activity allows. Each one can be called again only after
        /// a while.
        /// </summary>
        public void Rally(Player player, IEnumerable<string> gamerIds)
        {
            var (game, activity) = (player.Game, shared.Boss.RaidBossActivity);
            if (!shared.Boss.IsShareable || shared.IsFull) return;
            var times = player.Profile.FriendLastRBShareTimes ??= [];
            var most = activity?.MaxRallyFriends ?? int.MaxValue;
            foreach (var friend in gamerIds.Distinct().Where(CanCall).Take(most).Select(game.Find).OfType<Player>().ToList())
            {
                shared.Invite(friend, player.Card);
                times[friend.Id] = game.Time;
            }

            bool CanCall(string id) => shared.FindParticipant(id) is null && player.IsFriendOrGuildMate(id)
                && !(player.Profile.GetRaidBossCooldownTargetTime(id, activity) > game.Now);
        }

        /// <summary>Begins a battle of a participant.</summary>
        public void CountBattle(SocialBasicInfo gamer)
        {
            var boss = shared.Boss;
            boss.FirstStrikeGamer ??= gamer;
            boss.TotalBattles++;
            boss.Revision++;
            shared.FindParticipant(gamer.GamerId)!.Battles++;
            (boss.CurrentTotalDamageAsDoublePerBattleByPlayer ??= [])[gamer.GamerId] = 0;
        }

        /// <summary>Subtracts the damage from the boss's health. Excess damage is counted separately.</summary>
        /// <param name="damage">Negative if the boss was healed. This undoes at most the player's own damage, never that of others.</param>
        /// <param name="time">Unix seconds.</param>
        public void Strike(SocialBasicInfo gamer, double damage, string attackType, long time)
        {
            var (boss, participant) = (shared.Boss, shared.FindParticipant(gamer.GamerId)!);
            participant.Gamer = gamer;
            var isScored = boss.ConfigRaidBoss!.IsHighScoreMode;
            var mostHealed = Math.Min(Math.Max(0, participant.DamageAsDouble), boss.MaxHealth - boss.CurrentHealthAsDouble);
            var taken = isScored ? damage : Math.Clamp(damage, -mostHealed, boss.CurrentHealthAsDouble);
            participant.DamageAsDouble += taken;
            if (damage > taken) participant.OverkillDamageAsDouble += damage - taken;
            boss.Revision++;
            if (!isScored) boss.CurrentHealthAsDouble -= taken;
            if (damage > 0) shared.CountAttack(participant, damage, attackType, time);
        }

        /// <summary>Updates the best damage of the participant, the ranking, and the recent attacks.</summary>
        private void CountAttack(RBParticipant participant, double damage, string attackType, long time)
        {
            var (boss, gamer) = (shared.Boss, participant.Gamer);
            boss.TotalAttacks++;
            boss.LastStrikeGamer = gamer;
            var current = boss.CurrentTotalDamageAsDoublePerBattleByPlayer ??= [];
            current[gamer.GamerId] = current.GetValueOrDefault(gamer.GamerId) + damage;
            var best = boss.BestTotalDamageAsDoublePerBattleByPlayer ??= [];
            best[gamer.GamerId] = participant.BestTotalDamageAsDoublePerBattle = Math.Max(best.GetValueOrDefault(gamer.GamerId), current[gamer.GamerId]);
            if (boss.ConfigRaidBoss!.IsHighScoreMode)
                participant.BestDamageToScore = (long)boss.ConfigRaidBoss.ScoreForDamage(participant.BestTotalDamageAsDoublePerBattle, boss.Level);
            shared.Participants = [.. shared.Participants.OrderByDescending(other => boss.ConfigRaidBoss.IsHighScoreMode
                ? other.BestTotalDamageAsDoublePerBattle : other.DamageAsDouble)];
            boss.MostDamageGamer = shared.Participants[0].Gamer;
            shared.Attacks.Add(new(gamer.GamerId, attackType) { DamageAsDouble = damage, Timestamp = time });
            if (shared.Attacks.Count > AttacksKept) shared.Attacks.RemoveAt(0);
        }

        /// <summary>
        /// Updates the copy in a player's profile, and removes it when the player has claimed the rewards. Bosses of a series stay until the
        /// whole series is over.
        /// </summary>
        /// <returns>The updated copy.</returns>
        public RaidBoss CopyTo(Player player)
        {
            var copy = Stored.Read(Stored.Write(shared.Boss), new RaidBoss());
            var participant = shared.FindParticipant(player.Id);
            copy.Participants = shared.FighterCount;
            copy.AttackedByMe = participant is { Battles: > 0 };
            if (participant is { BestTotalDamageAsDoublePerBattle: > 0 and var best }) copy.BestDamageAsDoubleByMe = best;
            copy.RallyAchieved = shared.Participants.Exists(static other => other is { Rallied: true, Battles: > 0 });
            copy.Setup(player.Game.Config, player.Game.Now);
            copy.IsShareable &= copy.IsAlive && copy.HasRoomForOthers;
            var bosses = player.Profile.RaidBosses ??= [];
            var index = bosses.FindIndex(boss => boss.Id == copy.Id);
            if (index >= 0 && bosses[index].SharedByGamer is { } caller) copy.SharedByGamer = shared.FindParticipant(caller.GamerId)?.Gamer ?? caller;
            if (shared.IsClaimedBy(player)) copy.ShouldNotClaim = true;
            if (copy.ShouldNotClaim && !copy.IsMultiBossMember) bosses.RemoveAll(boss => boss.Id == copy.Id);
            else if (index < 0) bosses.Add(copy);
            else bosses[index] = copy;
            return copy;
        }

        /// <summary>Returns the rewards of a winner for all objectives that were met, and tells the quests. The caller grants them.</summary>
        public List<Reward> Settle(Player player, RaidBoss copy)
        {
            var (config, participant, rewards) = (player.Game.Config, shared.FindParticipant(player.Id)!, new List<Reward>());
            player.Count(QuestType.RaidBossKilled, copy.ConfigId);
            foreach (var (objectiveId, rewardId) in copy.ConfigRaidBoss!.ObjectiveIds.Zip(copy.ConfigRaidBoss.RewardIds))
            {
                var objective = config.RaidBossObjectives[objectiveId];
                if (!copy.HasMet(objective, player.Id, participant)) continue;
                player.Count(QuestType.RaidBossObjective, objectiveId);
                foreach (var reward in config.RaidBossRewards[rewardId])
                    Add(reward.For(config, objective, copy.Level, participant.BestTotalDamageAsDoublePerBattle));
            }
            return rewards;

            void Add(Reward reward)
            {
                var isCurrency = reward.Type == LootItemType.Currency;
                if (isCurrency) player.Count(QuestType.RaidBossKilledCurrency, reward.Id, reward.Amount);
                // Several objectives can pay the same currency.
                if (isCurrency && rewards.Find(other => other.Type == reward.Type && other.Id == reward.Id) is { } same) same.Amount += reward.Amount;
                else rewards.Add(reward);
            }
        }

        /// <summary>Sends the rewards to all winners who haven't claimed them, and takes the boss off their lists.</summary>
        public void SendRewards(GameState game)
        {
            // Friends may have defeated the boss since somebody looked last.
            if (!shared.CatchUp(game)) return;
            foreach (var id in shared.Participants.Where(static participant => participant.Battles > 0).Select(static participant => participant.Gamer.GamerId)
                .Where(id => !game.IsBot(id) && shared.Claimed?.Contains(id) != true).ToList())
            {
                if (game.Find(id) is not { } player) continue;
                var copy = shared.CopyTo(player);
                // Whoever did no damage to a boss in high-score mode has won nothing.
                if (copy.GetState() == RaidBoss.State.Victory && shared.Settle(player, copy) is { Count: > 0 } rewards)
                    player.SendLetter(LetterIds.RaidRewards, rewards, copy.ConfigRaidBoss!.Display);
                shared.Close(player);
            }
        }

        /// <summary>Takes the boss off a player's list. It is deleted when no real player has it any more.</summary>
        public void Close(Player player)
        {
            if (!shared.IsClaimedBy(player)) (shared.Claimed ??= []).Add(player.Id);
            shared.CopyTo(player);
            player.CloseSeries(shared.Boss.Id);
            var game = player.Game;
            if (shared.Boss.ConfigRaidBoss is { GuildOnly: false, IsMultiBoss: false }
                && shared.Participants.TrueForAll(part => game.IsBot(part.Gamer.GamerId) || shared.Claimed!.Contains(part.Gamer.GamerId)))
                game.DeleteRaidBoss(shared.Boss.Id);
        }
    }

    /// <summary>Gives a boss its whole time again if it has waited for a release that has it.</summary>
    internal static void Resume(this RaidBoss boss, GameState game)
    {
        if (boss.EscapeTime.CompareTo(Player.Never) == 0)
            boss.EscapeTime = DateTimeUTC.FromDateTime(game.Now.AddSeconds(game.Config.RaidBosses[boss.ConfigId].LifespanSeconds));
    }

    /// <summary>Lowers the health of a boss to the full one, which a release can have lowered.</summary>
    private static void LimitHealth(this RaidBoss boss)
    {
        if (boss.CurrentHealthAsDouble <= boss.MaxHealth) return;
        boss.CurrentHealthAsDouble = boss.MaxHealth;
        boss.Revision++;
    }

    /// <summary>Returns what others notice of a player. The rest, such as the last activity, changes all the time.</summary>
    private static (string, int, string, string?, string?) LookOf(SocialBasicInfo card) =>
        (card.DisplayWithTag, card.Level, card.LeaderConfigHeroId, card.LeaderSkinId, card.GuildBasicInfo?.FrameAssetId);

    /// <summary>Returns the gem type of the leader's affinity.</summary>
    internal static string TypeFor(SocialBasicInfo gamer, Data config)
    {
        var affinity = config.Heroes.GetValueOrDefault(gamer.LeaderConfigHeroId)?.AffinityId ?? AffinityID.Fire;
        return config.Board.DefaultGemFamily.MaxRank(affinity, 0)!.GemTypeId;
    }
}
