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

    /// <summary>The chance in percent that a bot attacks between two attacks of a player, and its damage as a share of the player's last damage.</summary>
    private const int BotStrikePercent = 30, LeastBotDamagePercent = 40, MostBotDamagePercent = 120;

    /// <summary>The share of the boss's health that bots may take. They never defeat it.</summary>
    private const double MostOfHealth = 0.2;

    /// <summary>Creates a boss for a player.</summary>
    /// <param name="level">Counted from 0.</param>
    public static SharedRaidBoss Spawn(Player finder, string configId, int level)
    {
        var realm = finder.Realm;
        var config = realm.Config.RaidBosses[configId];
        var boss = new RaidBoss(Guid.NewGuid().ToString("N"), configId, realm.Time, DateTimeUTC.FromDateTime(realm.Now.AddSeconds(config.LifespanSeconds)), level,
            totalAttacks: 0, totalBattles: 0, attackedByMe: false, participants: 0, isShareable: config.MaxParticipants > 1, rallyAchieved: false) { Revision = 1 };
        boss.Setup(realm.Config, realm.Now);
        boss.CurrentHealthAsDouble = boss.MaxHealth;
        var shared = realm.AddShared(boss.Id, new SharedRaidBoss(boss, [new(finder.Card, battles: 0, rallied: false)], []));
        shared.ShowTo(finder);
        return shared;
    }

    /// <summary>Returns a boss that the player may fight now.</summary>
    /// <exception cref="Refusal">The player can't fight it.</exception>
    public static SharedRaidBoss Need(Player player, string id)
    {
        if (player.Realm.FindShared<SharedRaidBoss>(id) is not { } shared || shared.PartOf(player.Id) is not { } part) throw new Refusal(ErrorReason.RaidBoss_BossNotOnList);
        shared.Boss.Setup(player.Realm.Config, player.Realm.Now);
        if (shared.Boss.ConfigRaidBoss is not { } config) throw new Refusal(ErrorReason.RaidBoss_BossNotOnList);
        if (shared.Boss.EscapeTime.ToDateTime() < player.Realm.Now) throw new Refusal(ErrorReason.RaidBoss_BossHasEscaped);
        if (!config.IsHighScoreMode && shared.Boss.CurrentHealthAsDouble <= 0) throw new Refusal(ErrorReason.RaidBoss_BossIsDead);
        if (part.Battles == 0 && shared.Fighters >= config.MaxParticipants) throw new Refusal(ErrorReason.RaidBoss_ParticipantListIsFull);
        return shared;
    }

    extension(SharedRaidBoss shared)
    {
        public int Fighters => shared.Participants.Count(part => part.Battles > 0);

        public RBParticipant? PartOf(string gamerId) => shared.Participants.Find(part => part.Gamer.GamerId == gamerId);

        public void Invite(Player player)
        {
            if (shared.PartOf(player.Id) is not null) return;
            shared.Participants.Add(new(player.Card, battles: 0, rallied: true));
            shared.ShowTo(player);
        }

        /// <summary>Subtracts the damage from the boss's health. Excess damage is counted separately.</summary>
        public void Strike(SocialBasicInfo gamer, double damage, string attackType, Realm realm)
        {
            var (boss, part) = (shared.Boss, shared.PartOf(gamer.GamerId)!);
            part.Gamer = gamer;
            var isScored = boss.ConfigRaidBoss!.IsHighScoreMode;
            var taken = isScored ? damage : Math.Min(damage, boss.CurrentHealthAsDouble);
            part.DamageAsDouble += taken;
            if (damage > taken) part.OverkillDamageAsDouble += damage - taken;
            boss.Revision++;
            if (damage == 0) return;

            if (!isScored) boss.CurrentHealthAsDouble -= taken;
            boss.TotalAttacks++;
            if (taken > 0) boss.LastStrikeGamer = gamer;
            var current = boss.CurrentTotalDamageAsDoublePerBattleByPlayer ??= [];
            current[gamer.GamerId] = current.GetValueOrDefault(gamer.GamerId) + damage;
            var best = boss.BestTotalDamageAsDoublePerBattleByPlayer ??= [];
            best[gamer.GamerId] = part.BestTotalDamageAsDoublePerBattle = Math.Max(best.GetValueOrDefault(gamer.GamerId), current[gamer.GamerId]);
            shared.Participants = [.. shared.Participants.OrderByDescending(other => other.DamageAsDouble)];
            boss.MostDamageGamer = shared.Participants[0].Gamer;
            shared.Attacks.Add(new(gamer.GamerId, attackType) { DamageAsDouble = damage, Timestamp = realm.Seconds });
            if (shared.Attacks.Count > AttacksKept) shared.Attacks.RemoveAt(0);
        }

        /// <summary>Lets a bot attack at random, if the boss is shared.</summary>
        public void LetBotsStrike(double lastDamage, Realm realm)
        {
            var config = shared.Boss.ConfigRaidBoss!;
            if (lastDamage <= 0 || realm.Random.Next(100) >= BotStrikePercent || shared.Boss.CurrentHealthAsDouble <= 1) return;
            var helpers = shared.Participants.Select(part => part.Gamer.GamerId).Where(realm.IsBot).Select(realm.Find).OfType<Player>().ToList();
            if (helpers.Count == 0 && !config.GuildOnly && shared.Fighters < config.MaxParticipants) helpers = [.. realm.Bots];
            if (helpers.Count == 0) return;
            var bot = realm.Pick(helpers);
            if (shared.PartOf(bot.Id) is not { } part) shared.Participants.Add(part = new(bot.Card, battles: 0, rallied: false));
            if (part.Battles == 0)
            {
                if (shared.Fighters >= config.MaxParticipants) return;
                part.Battles = 1;
                shared.Boss.TotalBattles++;
            }
            var damage = Math.Floor(Math.Min(lastDamage * realm.Random.Next(LeastBotDamagePercent, MostBotDamagePercent + 1) / 100, shared.Boss.CurrentHealthAsDouble * MostOfHealth));
            if (damage > 0) shared.Strike(bot.Card, damage, TypeFor(bot, realm), realm);
        }

        /// <summary>Updates the copy in a player's profile.</summary>
        /// <returns>The updated copy.</returns>
        public RaidBoss ShowTo(Player player)
        {
            var copy = Stored.Read(Stored.Write(shared.Boss), new RaidBoss());
            var part = shared.PartOf(player.Id);
            copy.Participants = shared.Fighters;
            copy.AttackedByMe = part is { Battles: > 0 };
            if (part is { BestTotalDamageAsDoublePerBattle: > 0 and var best }) copy.BestDamageAsDoubleByMe = best;
            copy.RallyAchieved = shared.Participants.Exists(static other => other is { Rallied: true, Battles: > 0 });
            var bosses = player.Profile.RaidBosses ??= [];
            var place = bosses.FindIndex(boss => boss.Id == copy.Id);
            if (place < 0) bosses.Add(copy);
            else bosses[place] = copy;
            return copy;
        }
    }

    /// <summary>Returns the gem type of the leader's affinity.</summary>
    private static string TypeFor(Player player, Realm realm)
    {
        var config = realm.Config;
        var affinity = config.Heroes.GetValueOrDefault(player.Card.LeaderConfigHeroId)?.AffinityId ?? AffinityID.Fire;
        return config.Board.DefaultGemFamily.MaxRank(affinity, 0)!.GemTypeId;
    }
}
