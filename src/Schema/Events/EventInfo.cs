using QV.Config;

namespace QV;

/// <summary>One time that an event takes place, as screens see it.</summary>
public sealed class EventInfo
{
    public EventPhase Phase { get; set; }

    /// <summary>Of the present phase, or of all phases that count together.</summary>
    public DateTime StartTime { get; init; }
    public DateTime EndTime { get; init; }

    public DateTime MainStartTime { get; init; }
    public DateTime MainEndTime { get; init; }

    public string EventId { get; init; } = "";

    /// <summary>How often it has taken place before.</summary>
    public int RepeatCount { get; init; }

    /// <summary>What is always there, and no event at all.</summary>
    public static EventInfo NonEvent => new() { StartTime = DateTime.MinValue, EndTime = DateTime.MaxValue };

    /// <summary>Where a countdown ends: at the beginning, while there is something to look forward to.</summary>
    public DateTime CountdownTime => Phase == EventPhase.Preview ? MainStartTime : EndTime;

    public EventPhase PhaseAt(DateTime now) =>
        Phase == EventPhase.NonEvent ? Phase : now < MainStartTime ? EventPhase.Preview : now < MainEndTime ? EventPhase.Main : EventPhase.Recap;

    /// <summary>An id that is another one each time, for reports.</summary>
    public string Format(string id) => Phase == EventPhase.NonEvent ? id : $"{id}_{EventId}_{RepeatCount}";

    public bool InTimeBoundary(DateTime time) => StartTime <= time && time <= EndTime;
}
