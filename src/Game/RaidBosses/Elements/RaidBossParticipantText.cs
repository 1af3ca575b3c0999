using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Fills the label beside it with the values of a participant: "{playerPosition}. {playerDisplay}".</summary>
public sealed class RaidBossParticipantText : RaidBossParticipantElement
{
    private CardText? _text;

    public override void Setup(RBParticipant participant, RaidBoss boss)
    {
        _text ??= new(Object.Need<Label>(), "playerDisplay", "playerPosition", "playerDamage", "playerOverkillDamage", "playerBestBattleDamage",
            "playerAttackCount", "playerBestDamageToScore");
        _text.Show(participant.Gamer.Display, Write(participant.Position), Write(participant.DamageAsDouble), Write(participant.OverkillDamageAsDouble),
            Write(participant.BestTotalDamageAsDoublePerBattle), Write(participant.Battles), Write(participant.BestDamageToScore));
    }

    private static string Write(double number) => Util.Format("{0:N0}", number);
}
