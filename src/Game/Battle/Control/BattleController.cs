using Vantorial.Engine;

namespace QV;

/// <summary>
/// Runs one battle: its turns, scoring, attacks and skills. It needs no screen. Views follow it as
/// <see cref="IBattleControllerObserver"/>s, and a state machine on the same object decides the order of the phases.
/// </summary>
public sealed partial class BattleController : Component
{
    /// <summary>The battle in progress in this world, or null.</summary>
    public static BattleController? Instance => World.Current.Service<CurrentBattle>().Controller.Live();

    private sealed class CurrentBattle
    {
        public BattleController? Controller { get; set; }
    }

    protected override void OnCreated()
    {
        var current = World.Service<CurrentBattle>();
        if (current.Controller.IsAlive()) World.Log.Error("Multiple BattleController Instances present.");
        current.Controller = this;
    }

    protected override void OnDestroyed()
    {
        var current = World.Service<CurrentBattle>();
        if (ReferenceEquals(current.Controller, this)) current.Controller = null;
    }
}
