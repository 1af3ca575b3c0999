using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>Shows its object for the participant with the most damage or for others, and for those who were called or came on their own.</summary>
public sealed class RaidBossParticipantObjectiveVisibility : RaidBossParticipantElement
{
    [Set] public bool Mvp { get; init; }
    [Set] public bool Rally { get; init; }

    public override void Setup(RBParticipant participant, RaidBoss boss) =>
        Object.Active = (participant.Position == 1) == Mvp && participant.Rallied == Rally;
}
