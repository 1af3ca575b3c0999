using QV.Config;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>What a battle takes from the game around it.</summary>
/// <param name="Player">Null in battles without a profile.</param>
/// <param name="ServerTime">The time of the events in the ledger.</param>
/// <param name="Now">The time by which tokens expire. Developers can move it.</param>
public sealed record BattleContext(Data Data, Profile.Player? Player, World World, Func<DateTime> ServerTime, Func<DateTime> Now)
{
    /// <summary>That of the running game.</summary>
    public static BattleContext Current => new(
        ConfigManager.Data, ProfileManager.Player, World.Current, ServerTimeManager.Instance.GetUTC, DebugTimeTravelManager.Instance.GetTargetNowUTC);
}
