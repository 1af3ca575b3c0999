using System.Globalization;
using QV.Config;

namespace QV.Profile;

public partial class RaidBoss : IRestrictedSituationProvider
{
    /// <summary>The id of a boss that isn't in the profile, for screens that are started on their own.</summary>
    public const string ProxyBossId = "Profile.RaidBoss.Proxy";

    private Data? _data;

    public enum State { Victory, Killed, Escaped, Full, New, Active, MVP, None }

    public enum RallyState { NotAttacked, AvailableForRallyObjective, Available, AlreadyRallied, BossFull }

    /// <summary>The boss, or null if the configuration doesn't contain it.</summary>
    public Config.RaidBoss? ConfigRaidBoss { get; private set; }

    public RaidBossActivity? RaidBossActivity { get; private set; }

    /// <summary>The time of the last profile update.</summary>
    public DateTime LastUpdated { get; private set; }

    /// <summary>The series that the boss belongs to, or null.</summary>
    public MultiBoss? MultiBossParent { get; private set; }

    public bool IsMultiBossMember => ConfigRaidBoss?.IsMultiBoss ?? false;

    /// <summary>The id of the series, or the boss's own if it belongs to none.</summary>
    public string MultiBossParentId => MultiBossParent?.Id ?? Id;

    /// <summary>Frenzied bosses are stronger than the others of their kind.</summary>
    public bool IsFrenzied => Id.Contains("frenzy", StringComparison.OrdinalIgnoreCase);

    /// <summary>The kinds of all bosses of the series, in order. Without a series, only its own.</summary>
    public IEnumerable<Config.RaidBoss> ConfigRaidBosses => MultiBossParent?.ConfigBosses ?? (ConfigRaidBoss is { } boss ? [boss] : []);

    /// <summary>The heroes that have fought against its series, and can't do so again.</summary>
    public IReadOnlyCollection<string> UsedHeroIds => MultiBossParent?.MultiBossBlockedItems.HeroIds ?? [];

    public IReadOnlyCollection<string> UsedRelicIds => MultiBossParent?.MultiBossBlockedItems.RelicIds ?? [];

    public string Display => $"{ConfigRaidBoss?.Display}";

    // The boss's statistics, which depend on its level.
    public long Attack => ConfigRaidBoss is { } boss ? boss.Attack + (long)Math.Floor(boss.AttackGrowth * GrowthOn(boss.AttackCurveId)) : 0;
    public long Defense => ConfigRaidBoss is { } boss ? boss.Defense + (long)Math.Floor(boss.DefenseGrowth * GrowthOn(boss.DefenseCurveId)) : 0;
    public double MaxHealth => ConfigRaidBoss is { } boss ? boss.HealthAsDouble + Math.Floor(boss.HealthGrowth * GrowthOn(boss.HealthCurveId)) : 0;

    public List<string> GetAttackerSituationIds() => ConfigRaidBoss?.SituationIds is { Count: > 0 } own ? own : RaidBossActivity?.SituationIds ?? [];

    public List<string> GetDefenderSituationIds() => [];

    /// <inheritdoc/>
    public bool CardIsAvailable(Hero hero) => UsedHeroIds.Contains(hero.HeroId);

    /// <inheritdoc/>
    public bool CardIsAvailable(Relic relic) => UsedRelicIds.Contains(relic.RelicId);

    public void Setup(Data data, DateTime now)
    {
        (_data, LastUpdated) = (data, now);
        ConfigRaidBoss = data.RaidBosses.GetValueOrDefault(ConfigId);
        RaidBossActivity = ConfigRaidBoss is null ? null : data.RaidBossActivities.GetValueOrDefault(ConfigRaidBoss.RaidBossActivityId);
    }

    public RaidBoss SetupMultiBossParent(MultiBoss multiBoss)
    {
        MultiBossParent = multiBoss;
        return this;
    }

    /// <summary>Returns the current state, which depends on the time: a boss escapes after a while.</summary>
    public State GetState()
    {
        var context = _data?.Context ?? DataContext.Default;
        var isOver = AttackedByMe ? State.Victory : State.Killed;
        var hasEscaped = EscapeTime.ToDateTime() < context.Now;
        if (ConfigRaidBoss is { IsHighScoreMode: true }) return hasEscaped ? isOver : State.Active;
        if (CurrentHealthAsDouble == 0) return isOver;
        if (hasEscaped) return State.Escaped;
        var most = ConfigRaidBoss?.MaxParticipants ?? 0;
        if (!AttackedByMe) return Participants < most ? State.New : State.Full;
        return most > 1 && MostDamageGamer is { } best && best.GamerId == context.Player?.BasicInfo?.GamerId ? State.MVP : State.Active;
    }

    // --- Claiming

    /// <summary>Whether the client has requested the rewards, or dismissed the boss.</summary>
    public bool Claimed { get; set; }

    public bool IsAlive => CurrentHealthAsDouble > 0;

    /// <summary>Whether the player can take rewards.</summary>
    public bool IsClaimable => GetState() == State.Victory && !Claimed && !ShouldNotClaim;

    /// <summary>Whether the player can remove the boss from the list, with or without rewards.</summary>
    public bool IsDismissable => !Claimed && !ShouldNotClaim && !IsOngoing;

    /// <summary>Whether the player has attacked the boss, or any of its series.</summary>
    public bool IsAttackedByMe => MultiBossParent?.AttackedByMe ?? AttackedByMe;

    /// <summary>Whether at most one boss of the series has unclaimed rewards.</summary>
    public bool IsFullyClaimed => MultiBossParent is null || MultiBossParent.Claimable.Count() < 2;

    /// <summary>Whether other bosses of the series follow.</summary>
    public bool Interstitial => MultiBossParent?.Remaining.Skip(1).Any() == true;

    /// <summary>The newest version of the boss in the player's profile. For a series, it is the first one that is alive.</summary>
    public RaidBoss Latest
    {
        get
        {
            var found = _data?.Context.Player?.RaidBosses?.Find(boss => boss.Id == Id) ?? this;
            return IsMultiBossMember ? (found.MultiBossParent ?? MultiBossParent)?.Alive.FirstOrDefault() ?? found : found;
        }
    }

    // --- Energy

    public int ComputeBattleEnergyCost(bool isPowerAttack) =>
        (isPowerAttack ? ConfigRaidBoss?.DerivedPowerAttackCost : ConfigRaidBoss?.DerivedNormalAttackCost) ?? 0;

    public bool PlayerHasBattleEnergy(bool isPowerAttack) => ComputeBattleEnergyCost(isPowerAttack) is var cost
        && (cost <= 0 || _data!.Context.Player?.GetCurrency(ConfigRaidBoss!.DerivedAttackCurrencyId)?.AmountNow >= cost);

    /// <summary>Returns the offer that sells attack energy now, or null.</summary>
    public CardOffer? GetBattleEnergyOffer() =>
        ConfigRaidBoss is { DerivedAttackCurrencyCardOfferId: { Length: > 0 } id } ? _data!.CardOffers[id].FirstValidStepUpCardOffer : null;

    public bool HasPurchaseableBattleEnergy() => GetBattleEnergyOffer() is { AvailableInventory: > 0 };

    // --- Scores of bosses in high-score mode

    public double BestTotalDamageSum() => BestTotalDamageAsDoublePerBattleByPlayer?.Values.Sum() ?? 0;
    public double TotalScoreForLeaderboard(Config.Leaderboard leaderboard) => TotalScore(leaderboard.PointCurrencyId);
    public double TotalScoreForGuildLeaderboard(Config.GuildLeaderboard leaderboard) => TotalScore(leaderboard.PointCurrencyId);

    private double TotalScore(string currencyId) =>
        BestTotalDamageAsDoublePerBattleByPlayer?.Values.Sum(damage => ConfigRaidBoss!.ScoreForDamage(damage, Level, currencyId)) ?? 0;

    // --- Texts of analytics events

    public string AnalyticsSerializeRaidBossRemainingHealthPercent() =>
        string.Create(CultureInfo.InvariantCulture,
            $"{(CurrentHealthAsDouble == MaxHealth ? 100 : (float)CurrentHealthAsDouble / (float)MaxHealth * 100):0.00000000}");

    public string AnalyticsSerializeRaidBossRemainingSeconds() =>
        $"{Math.Max(0, (long)Math.Floor((EscapeTime.ToDateTime() - (_data?.Context ?? DataContext.Default).Now).TotalSeconds))}";

    public string AnalyticsSerializeRaidBossListEntry() =>
        $"id:{ConfigId}|lv:{Level + 1}|in:{Id}|hp:{AnalyticsSerializeRaidBossRemainingHealthPercent()}|"
        + $"rt:{AnalyticsSerializeRaidBossRemainingSeconds()}|bt:{TotalBattles}|rl:{(SharedByGamer is null ? 0 : 1)}|";

    /// <summary>Creates a boss that isn't in the profile, for screens that are started on their own.</summary>
    public static RaidBoss CreateProxy(Data data, Config.RaidBoss configBoss, string raidBossId, int level, MultiBoss? multiBossParent)
    {
        var boss = new RaidBoss(raidBossId, configBoss.RaidBossId, DateTimeUTC.Epoc, DateTimeUTC.FromDateTime(data.Context.Now.AddDays(7)), level,
            totalAttacks: 0, totalBattles: 0, attackedByMe: false, participants: 0, isShareable: false, rallyAchieved: false)
        {
            CurrentHealthAsDouble = 0, BestTotalDamageAsDoublePerBattleByPlayer = [], CurrentTotalDamageAsDoublePerBattleByPlayer = [],
            MultiBossParent = multiBossParent,
        };
        boss.Setup(data, data.Context.Now);
        return boss;
    }

    /// <summary>Whether others can be called to the fight. One place is the player's.</summary>
    public bool HasRoomForOthers =>
        RaidBossActivity is not { MaxRallyFriends: 0 } && Participants + (AttackedByMe ? 0 : 1) < (ConfigRaidBoss?.MaxParticipants ?? 0);

    /// <summary>Returns whether the player can call friends, or why not.</summary>
    public RallyState GetRallyState()
    {
        if (IsShareable) return RallyAchieved ? RallyState.Available : RallyState.AvailableForRallyObjective;
        if (Participants >= (ConfigRaidBoss?.MaxParticipants ?? 0)) return RallyState.BossFull;
        return AttackedByMe ? RallyState.AlreadyRallied : RallyState.NotAttacked;
    }

    /// <summary>Whether the fight isn't over, so that the player can attack the boss.</summary>
    public bool IsOngoing => GetState() is State.New or State.Active or State.MVP;

    private double GrowthOn(string curveId) => RaidBossCurve.MultiplierAt(_data!, curveId, Level);
}
