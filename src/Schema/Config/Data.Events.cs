namespace QV.Config;

/// <summary>Queries for current events and their next changes. Events that the configuration doesn't contain are ignored.</summary>
public partial class Data
{
    private const int DeepestParent = 16;

    /// <summary>Returns the first event that is currently in one of the phases, or null. Returns a permanent non-event if there are no ids.</summary>
    /// <param name="unionPhases">Whether start and end refer to all the phases together instead of the current one.</param>
    public EventInfo? GetEventInfo(List<string> eventIds, EventPhases eventPhases, bool unionPhases)
    {
        if (eventIds.Count == 0) return EventInfo.NonEvent;
        var now = Context.Now;
        foreach (var id in eventIds)
            if (GetEventInfo(id, eventPhases, unionPhases, now, depth: 0) is { } info) return info;
        return null;
    }

    /// <summary>
    /// Returns the next time at which one of the events enters or leaves the phases. Returns the maximum date without
    /// any ids, and the minimum date if there is no further change.
    /// </summary>
    public DateTime FindForwardEvent(List<string> eventIds, EventPhases eventPhases, bool unionPhases)
    {
        if (eventIds.Count == 0) return DateTime.MaxValue;
        var (now, next) = (Context.Now, DateTime.MaxValue);
        foreach (var id in eventIds)
            for (var (at, depth) = (Events.GetValueOrDefault(id), 0); at is not null && depth < DeepestParent; depth++)
            {
                // All phases of a parent event count, since its children are active only during them.
                var boundary = depth == 0
                    ? at.FindNextBoundary(now, eventPhases, unionPhases)
                    : at.FindNextBoundary(now, EventPhases.PreviewMainRecap, unionPhases: true);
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

    /// <summary>Returns the first event in a condition, or a non-event if there is none.</summary>
    public EventInfo? GetEventInfo(Gate2 gates, bool unionPhases) =>
        FirstEvent(gates) is { } gate ? GetEventInfo(gate.Id, gate.Phases, unionPhases) : EventInfo.NonEvent;

    /// <summary>Whether players can enter content with this condition: its event is in the main phase, and the rank is reached.</summary>
    public bool IsOpen(Gate2? gate, Profile.Player player) => gate is null
        || (IsInMainPhase(gate) && player.GetRankUnlockInfo(gate).RankUnlock == RankUnlock.Available);

    private bool IsInMainPhase(Gate2 gate) => GetEventInfo(gate, unionPhases: false)?.Phase is EventPhase.NonEvent or EventPhase.Main;

    public DateTime FindForwardEvent(Gate2 gates, bool unionPhases) =>
        FirstEvent(gates) is { } gate ? FindForwardEvent(gate.Id, gate.Phases, unionPhases) : DateTime.MaxValue;

    public static EventGate? FirstEvent(Gate2 gates) => gates.Find(static gate => gate.Event is not null)?.Event;

    private Event? ParentOf(Event at) => string.IsNullOrEmpty(at.ParentEventId) ? null : Events.GetValueOrDefault(at.ParentEventId);

    private EventInfo? GetEventInfo(string id, EventPhases phases, bool unionPhases, DateTime now, int depth)
    {
        if (!Events.TryGetValue(id, out var at) || depth == DeepestParent || at.InfoAt(now, phases, unionPhases) is not { } info) return null;
        return string.IsNullOrEmpty(at.ParentEventId)
            || GetEventInfo(at.ParentEventId, EventPhases.PreviewMainRecap, unionPhases: false, now, depth + 1) is not null
            ? info
            : null;
    }
}
