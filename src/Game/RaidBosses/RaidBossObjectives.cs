using QV.Config;
using QV.Protocol.RB;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Tells the player how each objective of a raid boss stands, and how the fight has ended.</summary>
public sealed class RaidBossObjectives : IStaticLocalizer
{
    public static readonly LocalizedString RAID_BOSS_OBJECTIVE_ESCAPED = LocalizedString.Create("RAID_BOSS_OBJECTIVE_ESCAPED", "Boss Escaped");

    private static readonly LocalizedString
        RAID_BOSS_OBJECTIVE_VICTORY = LocalizedString.Create("RAID_BOSS_OBJECTIVE_VICTORY", "Boss Defeated"),
        RAID_BOSS_OBJECTIVE_FULL = LocalizedString.Create("RAID_BOSS_OBJECTIVE_FULL", "Boss Full"),
        RAID_BOSS_OBJECTIVE_KILLED = LocalizedString.Create("RAID_BOSS_OBJECTIVE_KILLED", "Boss Killed"),
        RAID_BOSS_OBJECTIVE_HSM = LocalizedString.Create("RAID_BOSS_OBJECTIVE_HSM", "Battle Rewards"),
        RAID_BOSS_STATE_ESCAPED = LocalizedString.Create("RAID_BOSS_STATE_ESCAPED", "No rewards granted when the boss escapes."),
        RAID_BOSS_STATE_KILLED = LocalizedString.Create("RAID_BOSS_STATE_KILLED", "No rewards granted when the boss is killed."),
        RAID_BOSS_STATE_FULL = LocalizedString.Create("RAID_BOSS_STATE_FULL", "No rewards granted when the boss is full."),
        RAID_BOSS_STATE_WINNER_ME = LocalizedString.Create("RAID_BOSS_STATE_WINNER_ME", "Awarded to YOU"),
        RAID_BOSS_STATE_WINNER_GAMER_FORMAT = LocalizedString.Create("RAID_BOSS_STATE_WINNER_GAMER_FORMAT", "Awarded to {0}"),
        RAID_BOSS_STATE_BESTDAMAGE_FORMAT = LocalizedString.Create("RAID_BOSS_STATE_BESTDAMAGE_FORMAT", "Best Total Damage: {0}");

    private static string? OwnId => ProfileManager.Player?.BasicInfo?.GamerId;

    public static RBParticipant? OwnPart(RaidBossObservable observable) => observable.Participants.Find(static part => part.Gamer.GamerId == OwnId);

    public static bool WinnerIsMe(RaidBossObservable observable, RaidBossObjective objective) =>
        observable.RaidBoss.HasMet(objective, OwnId, OwnPart(observable));

    /// <summary>Returns the state of an objective in one line.</summary>
    public static string GetObjectiveDetailsDisplay(RaidBossObservable observable, RaidBossObjective objective)
    {
        var boss = observable.RaidBoss;
        if (objective.Type == RaidBossObjectiveType.HighScore)
        {
            var best = boss.BestTotalDamageAsDoublePerBattleByPlayer?.GetValueOrDefault(OwnId ?? "") ?? 0;
            return RAID_BOSS_STATE_BESTDAMAGE_FORMAT.Format(Util.Format("{0:N0}", best));
        }
        if (boss.IsLost)
        {
            var reason = boss.GetState() switch
            {
                RaidBoss.State.Killed => RAID_BOSS_STATE_KILLED,
                RaidBoss.State.Full => RAID_BOSS_STATE_FULL,
                _ => RAID_BOSS_STATE_ESCAPED,
            };
            return $"{reason}";
        }
        if (objective.Type is RaidBossObjectiveType.Participation or RaidBossObjectiveType.Rally) return $"{objective.Details}";
        if (WinnerIsMe(observable, objective)) return $"{RAID_BOSS_STATE_WINNER_ME}";
        return boss.GetWinningGamer(objective) is { } winner ? RAID_BOSS_STATE_WINNER_GAMER_FORMAT.Format(winner.Display) : $"{objective.Details}";
    }

    public static string GetBossFinishDisplay(RaidBoss boss) => $"{boss.GetState() switch
    {
        RaidBoss.State.Victory => RAID_BOSS_OBJECTIVE_VICTORY,
        RaidBoss.State.Killed => RAID_BOSS_OBJECTIVE_KILLED,
        RaidBoss.State.Full => RAID_BOSS_OBJECTIVE_FULL,
        RaidBoss.State.Escaped => RAID_BOSS_OBJECTIVE_ESCAPED,
        _ => RAID_BOSS_OBJECTIVE_HSM,
    }}";
}
