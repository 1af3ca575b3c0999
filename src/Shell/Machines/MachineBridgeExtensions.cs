using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Routines that send an event to state machines and wait for the resulting animation.</summary>
public static class MachineBridgeExtensions
{
    /// <summary>Sets the variables of each machine right before it receives the event.</summary>
    public delegate void MultiMachineEventCallback(Machine machine);

    /// <summary>The routine ends in its first step if the machine doesn't hold the call.</summary>
    public static IEnumerator DispatchBridgedEvent(this Component component, Machine machine, string eventName)
    {
        var bridge = MachineBridge.Instance;
        if (!bridge.LockedMachines.Add(machine)) component.World.Log.Error($"Multiple calls into this fsm!{machine}");
        try
        {
            var call = machine.Call(eventName, bridge.GetCompletionName());
            while (bridge.IsWaiting(call.Id)) yield return null;
        }
        finally { bridge.LockedMachines.Remove(machine); }
    }

    /// <summary>All machines share one call, which ends when the last of them releases it.</summary>
    public static IEnumerator MultiDispatchBridgedEvent(
        this Component component, IEnumerable<Machine> machines, string eventName, MultiMachineEventCallback callback)
    {
        var bridge = MachineBridge.Instance;
        var id = bridge.GetCompletionName();
        foreach (var machine in machines)
        {
            callback(machine);
            machine.Call(eventName, id);
        }
        while (bridge.IsWaiting(id)) yield return null;
    }
}
