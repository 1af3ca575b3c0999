using QV.Protocol.RB;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>The base of elements that describe a participant in the fight against a raid boss, below a <see cref="RaidBossParticipantView"/>.</summary>
public abstract class RaidBossParticipantElement : Component
{
    public abstract void Setup(RBParticipant participant, RaidBoss boss);
}
