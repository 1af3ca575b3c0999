using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Keeps count of who is waiting for a machine's show. Each call has an id, which the machine bears as its name while it
/// handles the event; whoever wants the caller to wait holds that id, and lets go when the show is over.
/// </summary>
public sealed class MachineBridge
{
    public static MachineBridge Instance => World.Current.Service<MachineBridge>();

    private static MachineCalls Calls => World.Current.Service<MachineCalls>();

    /// <summary>Machines that somebody has called and still waits for.</summary>
    internal HashSet<Machine> LockedMachines { get; } = [];

    public uint GetInvokationID() => uint.Parse(Calls.NewId(), CultureInfo.InvariantCulture);

    public string GetCompletionName() => Calls.NewId();

    public bool IsWaiting(string key) => Calls.IsHeld(key);

    public void IncrementWait(string key) => Calls.Hold(key);

    public void DecrementWait(string key)
    {
        if (!Calls.Release(key)) World.Current.Log.Error("Decrementing compeletion past zero.");
    }
}
