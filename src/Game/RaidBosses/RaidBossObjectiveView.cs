using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows an objective of a raid boss, who has met it, and what it pays.</summary>
public sealed class RaidBossObjectiveView : Component, IStaticLocalizer
{
    private const float MissedOpacity = 0.5f;

    private static readonly LocalizedString
        RAID_BOSS_STATE_ESCAPED = LocalizedString.Create("RAID_BOSS_STATE_ESCAPED", "No rewards granted when the boss escapes."),
        RAID_BOSS_STATE_KILLED = LocalizedString.Create("RAID_BOSS_STATE_KILLED", "No rewards granted when the boss is killed."),
        RAID_BOSS_STATE_FULL = LocalizedString.Create("RAID_BOSS_STATE_FULL", "No rewards granted when the boss is full."),
        RAID_BOSS_STATE_WINNER_ME = LocalizedString.Create("RAID_BOSS_STATE_WINNER_ME", "Awarded to YOU"),
        RAID_BOSS_STATE_WINNER_GAMER_FORMAT = LocalizedString.Create("RAID_BOSS_STATE_WINNER_GAMER_FORMAT", "Awarded to {0}"),
        RAID_BOSS_STATE_BESTDAMAGE_FORMAT = LocalizedString.Create("RAID_BOSS_STATE_BESTDAMAGE_FORMAT", "Best Total Damage: {0}");

    /// <summary>Fades if the player gets nothing for it.</summary>
    [Set] public required Group Look { get; init; }

    [Set] public required Label Title { get; init; }
    [Set] public required Label Details { get; init; }

    /// <summary>Contains the cards of the rewards.</summary>
    [Set] public required SceneObject Rewards { get; init; }

    /// <param name="ownParticipant">The player's part in the fight, or null.</param>
    public void Setup(RaidBossObjective objective, List<RaidBossReward> rewards, RaidBoss boss, RBParticipant? ownParticipant)
    {
        var (data, isOver) = (ConfigManager.Data, !boss.IsOngoing);
        var isMine = ownParticipant?.HasMet(objective, boss) == true;
        Title.Text = $"{objective.Display}";
        Details.Text = DetailsOf(objective, boss, ownParticipant, isMine);
        Look.Opacity = isMine || !isOver ? 1 : MissedOpacity;
        foreach (var reward in rewards)
        {
            if (reward.HideInUi) continue;
            var paid = reward.For(data, objective, boss.Level, ownParticipant?.BestTotalDamageAsDoublePerBattle ?? 0);
            ChromeManager.Instance.Cards.CreateSmallCardFor(paid.Type, paid.Id, paid.Amount, track: false).Object.SetParent(Rewards);
        }
    }

    private static string DetailsOf(RaidBossObjective objective, RaidBoss boss, RBParticipant? ownParticipant, bool isMine)
    {
        if (objective.Type == RaidBossObjectiveType.HighScore) return RAID_BOSS_STATE_BESTDAMAGE_FORMAT.Format(Util.Format("{0:N0}", ownParticipant?.BestTotalDamageAsDoublePerBattle ?? 0));
        if (boss.GetState() switch
            {
                RaidBoss.State.Killed => RAID_BOSS_STATE_KILLED,
                RaidBoss.State.Full => RAID_BOSS_STATE_FULL,
                RaidBoss.State.Escaped => RAID_BOSS_STATE_ESCAPED,
                _ => null,
            } is { } missedText) return $"{missedText}";
        if (objective.Type is RaidBossObjectiveType.Participation or RaidBossObjectiveType.Rally) return $"{objective.Details}";
        if (isMine) return $"{RAID_BOSS_STATE_WINNER_ME}";
        var winner = objective.Type switch
        {
            RaidBossObjectiveType.FirstStrike => boss.FirstStrikeGamer,
            RaidBossObjectiveType.MostDamage => boss.MostDamageGamer,
            RaidBossObjectiveType.LastStrike => boss.LastStrikeGamer,
            _ => null,
        };
        return winner is null ? $"{objective.Details}" : RAID_BOSS_STATE_WINNER_GAMER_FORMAT.Format(winner.Display);
    }
}
