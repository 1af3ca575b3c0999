using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Routines that send an event to machines and end when their show is over.</summary>
public static class MachineBridgeExtensions
{
    /// <summary>Gives each machine its variables, just before it hears the event.</summary>
    public delegate void MultiMachineEventCallback(Machine machine);

    /// <summary>A machine that holds nobody ends the routine in its first step.</summary>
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

    /// <summary>All of them share one call: the last that lets go ends the routine.</summary>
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
