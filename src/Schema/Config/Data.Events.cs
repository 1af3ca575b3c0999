namespace QV.Config;

/// <summary>What takes place now, and when that changes. Events that the configuration doesn't have are passed by.</summary>
public partial class Data
{
    private const int DeepestParent = 16;

    /// <summary>The first of the events that is in one of the phases now; null when none is. Without any ids it is no event, and always there.</summary>
    /// <param name="unionPhases">Its times are those of all the phases together, not of the present one.</param>
    public EventInfo? GetEventInfo(List<string> eventIds, EventPhases eventPhases, bool unionPhases)
    {
        if (eventIds.Count == 0) return EventInfo.NonEvent;
        var now = Circumstances.Now;
        foreach (var id in eventIds)
            if (GetEventInfo(id, eventPhases, unionPhases, now, depth: 0) is { } info) return info;
        return null;
    }

    /// <summary>When something changes for whom these phases count. The latest moment of all without ids, the earliest one when nothing is to come.</summary>
    public DateTime FindForwardEvent(List<string> eventIds, EventPhases eventPhases, bool unionPhases)
    {
        if (eventIds.Count == 0) return DateTime.MaxValue;
        var (now, next) = (Circumstances.Now, DateTime.MaxValue);
        foreach (var id in eventIds)
            for (var (at, depth) = (Events.GetValueOrDefault(id), 0); at is not null && depth < DeepestParent; depth++)
            {
                // A parent counts with all its phases: it takes its children with it.
                var boundary = depth == 0 ? at.FindNextBoundary(now, eventPhases, unionPhases) : at.FindNextBoundary(now, EventPhases.PreviewMainRecap, unionPhases: true);
                if (boundary < next) next = boundary.Value;
                at = ParentOf(at);
            }
        return next == DateTime.MaxValue ? DateTime.MinValue : next;
    }

    public DateTime GetEarliestStartTime(List<string> eventIds, EventPhases eventPhases)
    {
        var earliest = DateTime.MaxValue;
        foreach (var id in eventIds)
            if (Events.TryGetValue(id, out var at) && at.GetAbsoluteStartTime(eventPhases) is var start && start < earliest) earliest = start;
        return earliest;
    }

    /// <summary>Of the first event that a condition asks for. Without one there is no event.</summary>
    public EventInfo? GetEventInfo(Gate2 gates, bool unionPhases) =>
        FirstEvent(gates) is { } gate ? GetEventInfo(gate.Id, gate.Phases, unionPhases) : EventInfo.NonEvent;

    public DateTime FindForwardEvent(Gate2 gates, bool unionPhases) =>
        FirstEvent(gates) is { } gate ? FindForwardEvent(gate.Id, gate.Phases, unionPhases) : DateTime.MaxValue;

    public static EventGate? FirstEvent(Gate2 gates) => gates.Find(static gate => gate.Event is not null)?.Event;

    private Event? ParentOf(Event at) => string.IsNullOrEmpty(at.ParentEventId) ? null : Events.GetValueOrDefault(at.ParentEventId);

    private EventInfo? GetEventInfo(string id, EventPhases phases, bool unionPhases, DateTime now, int depth)
    {
        if (!Events.TryGetValue(id, out var at) || depth == DeepestParent || at.InfoAt(now, phases, unionPhases) is not { } info) return null;
        return string.IsNullOrEmpty(at.ParentEventId) || GetEventInfo(at.ParentEventId, EventPhases.PreviewMainRecap, unionPhases: false, now, depth + 1) is not null ? info : null;
    }
}
