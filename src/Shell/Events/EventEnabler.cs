using Vantorial.Engine;

namespace QV;

/// <summary>Notifies the event-enabled objects of a screen when one of their events may have changed.</summary>
public sealed class EventEnabler : Component, IUpdate
{
    private readonly List<EventEnabledObject> _objects = [];
    private EventAlarm _alarm;

    public void RegisterEventEnabledObject(EventEnabledObject eventEnabledObject)
    {
        if (_objects.Contains(eventEnabledObject)) return;
        _objects.Add(eventEnabledObject);
        UpdateObjects();
    }

    public void UnregisterEventEnabledObject(EventEnabledObject eventEnabledObject)
    {
        _objects.Remove(eventEnabledObject);
        UpdateObjects();
    }

    public void Reset()
    {
        _objects.Clear();
        _alarm.Stop();
    }

    public void Update()
    {
        if (_alarm.Rings) UpdateObjects();
    }

    public void UpdateObjects()
    {
        _objects.RemoveAll(static entry => !entry.IsAlive());
        var (now, next) = (ServerTimeManager.Instance.GetUTC(), DateTime.MaxValue);
        foreach (var entry in _objects)
            foreach (var gate in entry.Gates2)
                if (UnlockUtils.FindForwardEvent(gate.Id, gate.Phases, unionPhases: true) is var change && change > now && change < next) next = change;
        _alarm.Set(next);
        // A copy, since callbacks may add and remove objects.
        foreach (var entry in _objects.ToArray()) entry.OnChange?.Invoke(entry.Object);
    }
}
