using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>For whom a condition is asked, and what for.</summary>
/// <param name="ForUnlock">Whether content can be used, not only whether it shows. What opens with a later rank shows before.</param>
/// <param name="UnionPhases">Changes the times that events tell, not whether they take place.</param>
public readonly record struct GateContext(Player Player, Data Data, bool ForUnlock = false, bool UnionPhases = false)
{
    /// <summary>Some conditions ask about the one who plays, whoever is looked at.</summary>
    internal Player Live => Data.Circumstances.Player ?? Player;

    /// <summary>
    /// No condition at all always holds. One that this program can't read never does: a newer configuration hides what it
    /// has, and the game goes on.
    /// </summary>
    public bool Allows(Gate2? gate)
    {
        try { return gate is null || Gate2Handlers.HandleGate(gate, this); }
        catch (UnreadableGateException error)
        {
            Data.Circumstances.ErrorOnce(error.Message);
            return false;
        }
    }
}
