using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Hides its object, or only some components, while a statistic of the participant is 0.</summary>
public sealed class RaidBossParticipantStatVisibility : RaidBossParticipantElement
{
    public enum RBParticipantStat { Position, Damage, OverkillDamage, Battles, BestBattleDamage }

    [Set] public RBParticipantStat HideWhenZero { get; init; } = RBParticipantStat.Damage;

    /// <summary>Hidden instead of the object, which keeps its place in layouts.</summary>
    [Set] public List<Drawable> SpecificComponents { get; init; } = [];

    public override void Setup(RBParticipant participant, RaidBoss boss)
    {
        // Nobody defeats bosses that are fought for a score, so their rows have no place for this value.
        if (HideWhenZero == RBParticipantStat.OverkillDamage && boss.ConfigRaidBoss is { IsHighScoreMode: true })
        {
            Object.Active = false;
            return;
        }
        var isVisible = HideWhenZero switch
        {
            RBParticipantStat.Position => participant.Position != 0,
            RBParticipantStat.Damage => participant.DamageAsDouble != 0,
            RBParticipantStat.OverkillDamage => participant.OverkillDamageAsDouble != 0,
            RBParticipantStat.Battles => participant.Battles != 0,
            RBParticipantStat.BestBattleDamage => participant.BestTotalDamageAsDoublePerBattle != 0,
            _ => false,
        };
        if (SpecificComponents.Count == 0) Object.Active = isVisible;
        foreach (var component in SpecificComponents) component.Enabled = isVisible;
    }
}
