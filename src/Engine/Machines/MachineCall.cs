namespace Vantorial.Engine;

/// <summary>An event sent to state machines. Yield it to wait until all machines have released it.</summary>
public sealed class MachineCall(MachineCalls calls, string id) : IWait
{
    public string Id { get; } = id;

    public bool KeepWaiting => calls.IsHeld(Id);
}
