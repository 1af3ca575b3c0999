using Vantorial.Engine;

namespace QV;

/// <summary>The base of elements that templates place in the row of buttons on a raid boss's screen.</summary>
public abstract class RaidBossDetailsElement : Component
{
    /// <summary>Called again after each change of the boss.</summary>
    public abstract void Setup(RaidBossObservable observable);
}
