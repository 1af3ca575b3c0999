using Vantorial.Engine;

namespace QV;

/// <summary>Passes messages on to the machine beside it: the event that they name, or "Kill".</summary>
public sealed class MachineEventHook : Component
{
    public void MachineEvent(string eventName) => Object.Need<Machine>().Send(eventName);

    public void Kill() => MachineEvent("Kill");
}
