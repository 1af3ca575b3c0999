using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// An object whose visibility depends on events. An <see cref="EventEnabler"/> notifies it when to check again.
/// </summary>
public sealed class EventEnabledObject : Component
{
    /// <summary>All events that its condition refers to.</summary>
    public List<EventGate> Gates2 { get; private set; } = [];

    public Action<SceneObject>? OnChange { get; private set; }

    /// <param name="onChangeCallback">Also called once immediately.</param>
    public void SetGates(Gate2 gate2, Action<SceneObject>? onChangeCallback)
    {
        ArgumentNullException.ThrowIfNull(gate2);
        Gates2 = [.. gate2.FindAll(static gate => gate.Event is not null).Select(gate => gate.Event!)];
        OnChange = onChangeCallback;
        OnChange?.Invoke(Object);
    }

    /// <summary>Shows the object only while the gate is open.</summary>
    public void ShowWhile(Gate2 gate) => SetGates(gate, target => target.Active = UnlockUtils.HandleGate(gate, forUnlock: true));
}
