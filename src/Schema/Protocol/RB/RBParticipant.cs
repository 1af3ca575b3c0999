using QV.Config;

namespace QV.Protocol.RB;

public partial class RBParticipant
{
    /// <summary>The position in the received list, from 1. Participants are sorted by their damage.</summary>
    public int Position { get; private set; }

    public double DamageByPlayer => DamageAsDouble + OverkillDamageAsDouble;

    /// <summary>Whether this player has met an objective of a boss that is over, or of one in high-score mode.</summary>
    /// <param name="boss">As it is in this player's profile.</param>
    public bool HasMet(RaidBossObjective objective, Profile.RaidBoss boss) => objective.Type switch
    {
        RaidBossObjectiveType.FirstStrike => IsMe(boss.FirstStrikeGamer),
        RaidBossObjectiveType.MostDamage => IsMe(boss.MostDamageGamer),
        RaidBossObjectiveType.LastStrike => IsMe(boss.LastStrikeGamer),
        RaidBossObjectiveType.Participation => Battles > 0,
        RaidBossObjectiveType.Rally => Battles > 0 && boss.RallyAchieved,
        RaidBossObjectiveType.DamageThreshold => DamageByPlayer >= objective.ThresholdPercentage * boss.MaxHealth,
        RaidBossObjectiveType.OverkillThreshold => OverkillDamageAsDouble >= objective.ThresholdPercentage * boss.MaxHealth,
        RaidBossObjectiveType.HighScore => BestTotalDamageAsDoublePerBattle > 0,
        _ => false,
    };

    private bool IsMe(Profile.SocialBasicInfo? gamer) => gamer?.GamerId == Gamer.GamerId;

    public RBParticipant Setup(Data data, int index)
    {
        Position = index + 1;
        return this;
    }
}
