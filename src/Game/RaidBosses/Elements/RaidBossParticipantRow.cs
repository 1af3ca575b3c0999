using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Fills the usual row of a participant: face, name, battles and damage.</summary>
public sealed class RaidBossParticipantRow : RaidBossParticipantElement, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_BATTLES_FORMAT = LocalizedString.Create("RAID_BOSS_BATTLES_FORMAT", "{0:N0} {0:plural(battle/battles)}"),
        RAID_BOSS_RALLIED = LocalizedString.Create("RAID_BOSS_RALLIED", "On the way");

    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Label Gamer { get; init; }
    [Set] public required Label Damage { get; init; }

    /// <summary>The number of battles, or that the player has been called.</summary>
    [Set] public required Label Battles { get; init; }

    public override void Setup(RBParticipant participant, RaidBoss boss)
    {
        var damage = boss.ConfigRaidBoss is { IsHighScoreMode: true } ? participant.BestTotalDamageAsDoublePerBattle : participant.DamageAsDouble;
        (Gamer.Text, Damage.Text) = (participant.Gamer.DisplayWithTag, participant.Battles > 0 ? Util.Format("{0:N0}", damage) : "");
        Battles.Text = participant.Battles == 0 ? $"{RAID_BOSS_RALLIED}" : RAID_BOSS_BATTLES_FORMAT.Format(participant.Battles);
        Portrait.Show(participant.Gamer.GetProfileHero(ConfigManager.Data) is { ConfigHero: not null } leader ? leader.HeroAsset : null);
    }
}
