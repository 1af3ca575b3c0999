using QV.Config;

namespace QV.Protocol.RB;

public partial class RBParticipant
{
    /// <summary>In the list as it came, from 1. The first one has done most.</summary>
    public int Position { get; private set; }

    public double DamageByPlayer => DamageAsDouble + OverkillDamageAsDouble;

    public RBParticipant Setup(Data data, int index)
    {
        Position = index + 1;
        return this;
    }
}
