using QV.Config;

namespace QV.Protocol.RB;

public partial class RBParticipant
{
    /// <summary>The position in the received list, from 1. Participants are sorted by their damage.</summary>
    public int Position { get; private set; }

    public double DamageByPlayer => DamageAsDouble + OverkillDamageAsDouble;

    public RBParticipant Setup(Data data, int index)
    {
        Position = index + 1;
        return this;
    }
}
