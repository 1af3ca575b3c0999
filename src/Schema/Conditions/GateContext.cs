using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The player and the purpose for which a condition is evaluated.</summary>
/// <param name="ForUnlock">Whether content can be used, not only whether it is shown. Content can be shown before its rank is reached.</param>
/// <param name="UnionPhases">Only affects the start and end times of events, not whether they are active.</param>
public readonly record struct GateContext(Player Player, Data Data, bool ForUnlock = false, bool UnionPhases = false)
{
    /// <summary>The signed-in player. Some conditions refer to this player, even when another profile is shown.</summary>
    internal Player Live => Data.Context.Player ?? Player;

    /// <summary>
    /// Returns true without a condition. A condition that can't be evaluated, for example from a newer configuration,
    /// counts as false.
    /// </summary>
    public bool Allows(Gate2? gate)
    {
        try { return gate is null || Gate2Handlers.HandleGate(gate, this); }
        catch (UnreadableGateException error)
        {
            Data.Context.ErrorOnce(error.Message);
            return false;
        }
    }
}
