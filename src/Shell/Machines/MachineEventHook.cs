using Vantorial.Engine;

namespace QV;

/// <summary>Forwards messages to the state machine beside it: the named event, or "Kill".</summary>
public sealed class MachineEventHook : Component
{
    public void MachineEvent(string eventName) => Object.Need<Machine>().Send(eventName);

    public void Kill() => MachineEvent("Kill");
}
