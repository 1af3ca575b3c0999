using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of elements that describe an objective of a raid boss, below a <see cref="RaidBossObjectiveView"/>.</summary>
public abstract class RaidBossObjectiveElement : Component
{
    /// <param name="scores">Null for bosses that can be defeated.</param>
    public abstract void Setup(RaidBossObjective objective, RaidBossObservable observable, RaidBossHsmData? scores);
}
