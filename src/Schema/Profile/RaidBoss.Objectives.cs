using QV.Config;
using QV.Protocol.RB;

namespace QV.Profile;

// Who has met which objective. Client and server share these rules.
public partial class RaidBoss
{
    /// <summary>Whether the fight has ended without rewards for the player.</summary>
    public bool IsLost => GetState() is State.Killed or State.Escaped or State.Full;

    /// <summary>Returns the player who has met an objective that only one can meet, or null.</summary>
    public SocialBasicInfo? GetWinningGamer(RaidBossObjective objective) => IsLost ? null : objective.Type switch
    {
        RaidBossObjectiveType.FirstStrike => FirstStrikeGamer,
        // These are decided when the boss is defeated.
        RaidBossObjectiveType.MostDamage when GetState() == State.Victory => MostDamageGamer,
        RaidBossObjectiveType.LastStrike when GetState() == State.Victory => LastStrikeGamer,
        _ => null,
    };

    /// <summary>Whether the player has met an objective by now.</summary>
    /// <param name="gamerId">The owner of this copy of the boss.</param>
    /// <param name="participant">The player's part in the fight, or null if it isn't known.</param>
    public bool HasMet(RaidBossObjective objective, string? gamerId, RBParticipant? participant) => !IsLost && objective.Type switch
    {
        RaidBossObjectiveType.Participation => AttackedByMe,
        RaidBossObjectiveType.Rally => AttackedByMe && RallyAchieved,
        RaidBossObjectiveType.DamageThreshold => participant is { DamageByPlayer: > 0 and var damage } && damage >= objective.ThresholdPercentage * MaxHealth,
        RaidBossObjectiveType.OverkillThreshold => participant is { OverkillDamageAsDouble: > 0 and var damage }
            && damage >= objective.ThresholdPercentage * MaxHealth,
        RaidBossObjectiveType.HighScore => participant is { BestTotalDamageAsDoublePerBattle: > 0 },
        _ => GetWinningGamer(objective) is { } winner && winner.GamerId == gamerId,
    };
}
