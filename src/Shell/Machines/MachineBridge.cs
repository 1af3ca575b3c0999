using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Tracks which callers wait for the animation of a state machine. Each call has an id, which the machine carries as
/// its name while it handles the event. Actions that want the caller to wait hold that id, and release it when the
/// animation is over.
/// </summary>
public sealed class MachineBridge
{
    public static MachineBridge Instance => World.Current.Service<MachineBridge>();

    private static MachineCalls Calls => World.Current.Service<MachineCalls>();

    /// <summary>Machines with a pending call.</summary>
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
