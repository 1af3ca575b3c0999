using QV.Config;

namespace QV.Profile;

public partial class RaidBoss : IRestrictedSituationProvider
{
    private Data? _data;

    public enum State { Victory, Killed, Escaped, Full, New, Active, MVP, None }

    public enum RallyState { NotAttacked, AvailableForRallyObjective, Available, AlreadyRallied, BossFull }

    /// <summary>The boss, or null if the configuration doesn't contain it.</summary>
    public Config.RaidBoss? ConfigRaidBoss { get; private set; }

    public RaidBossActivity? RaidBossActivity { get; private set; }

    /// <summary>The time of the last profile update.</summary>
    public DateTime LastUpdated { get; private set; }

    public MultiBoss? MultiBossParent { get; private set; }

    public bool IsMultiBossMember => ConfigRaidBoss?.IsMultiBoss ?? false;

    public string Display => $"{ConfigRaidBoss?.Display}";

    // The boss's statistics, which depend on its level.
    public long Attack => ConfigRaidBoss is { } boss ? boss.Attack + (long)Math.Floor(boss.AttackGrowth * GrowthOn(boss.AttackCurveId)) : 0;
    public long Defense => ConfigRaidBoss is { } boss ? boss.Defense + (long)Math.Floor(boss.DefenseGrowth * GrowthOn(boss.DefenseCurveId)) : 0;
    public double MaxHealth => ConfigRaidBoss is { } boss ? boss.HealthAsDouble + Math.Floor(boss.HealthGrowth * GrowthOn(boss.HealthCurveId)) : 0;

    public List<string> GetAttackerSituationIds() => ConfigRaidBoss?.SituationIds is { Count: > 0 } own ? own : RaidBossActivity?.SituationIds ?? [];

    public List<string> GetDefenderSituationIds() => [];

    /// <inheritdoc/>
    public bool CardIsAvailable(Hero hero) => MultiBossParent?.MultiBossBlockedItems.HeroIds.Contains(hero.HeroId) == true;

    /// <inheritdoc/>
    public bool CardIsAvailable(Relic relic) => MultiBossParent?.MultiBossBlockedItems.RelicIds.Contains(relic.RelicId) == true;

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

    /// <summary>Returns whether the player can call friends, or why not.</summary>
    public RallyState GetRallyState()
    {
        if (IsShareable) return RallyAchieved ? RallyState.Available : RallyState.AvailableForRallyObjective;
        if (Participants >= (ConfigRaidBoss?.MaxParticipants ?? 0)) return RallyState.BossFull;
        return AttackedByMe ? RallyState.AlreadyRallied : RallyState.NotAttacked;
    }

    /// <summary>Whether the fight isn't over, so that the player can attack the boss.</summary>
    public bool IsOngoing => GetState() is State.New or State.Active or State.MVP;

    private double GrowthOn(string curveId) => _data!.RaidBossCurves[curveId][Level].Multiplier;
}
