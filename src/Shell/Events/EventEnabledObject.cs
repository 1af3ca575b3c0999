using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Something that shows or not as events go by. An <see cref="EventEnabler"/> tells it when to decide again.</summary>
public sealed class EventEnabledObject : Component
{
    /// <summary>All events that its condition asks for.</summary>
    public List<EventGate> Gates2 { get; private set; } = [];

    public Action<SceneObject>? OnChange { get; private set; }

    /// <param name="onChangeCallback">Decides for the first time at once.</param>
    public void SetGates(Gate2 gate2, Action<SceneObject>? onChangeCallback)
    {
        ArgumentNullException.ThrowIfNull(gate2);
        Gates2 = [.. gate2.FindAll(static gate => gate.Event is not null).Select(gate => gate.Event!)];
        OnChange = onChangeCallback;
        OnChange?.Invoke(Object);
    }

    /// <summary>Shows the object exactly while it can be used.</summary>
    public void ShowWhile(Gate2 gate) => SetGates(gate, it => it.Active = UnlockUtils.HandleGate(gate, forUnlock: true));
}
