namespace Vantorial.Engine;

/// <summary>An event that was sent to machines; routines wait until all that hold it have let go.</summary>
public sealed class MachineCall(MachineCalls calls, string id) : IWait
{
    public string Id { get; } = id;

    public bool KeepWaiting => calls.IsHeld(Id);
}
