using QV.Config;

namespace QV;

/// <summary>One occurrence of an event, for display.</summary>
public sealed class EventInfo
{
    public EventPhase Phase { get; set; }

    /// <summary>The start of the current phase, or of all requested phases together.</summary>
    public DateTime StartTime { get; init; }
    public DateTime EndTime { get; init; }

    public DateTime MainStartTime { get; init; }
    public DateTime MainEndTime { get; init; }

    public string EventId { get; init; } = "";

    /// <summary>The number of earlier occurrences.</summary>
    public int RepeatCount { get; init; }

    /// <summary>The info for permanent content, which isn't tied to an event.</summary>
    public static EventInfo NonEvent => new() { StartTime = DateTime.MinValue, EndTime = DateTime.MaxValue };

    /// <summary>The end of the countdown: the start of the main phase during the preview, otherwise the end.</summary>
    public DateTime CountdownTime => Phase == EventPhase.Preview ? MainStartTime : EndTime;

    public EventPhase PhaseAt(DateTime now) =>
        Phase == EventPhase.NonEvent ? Phase : now < MainStartTime ? EventPhase.Preview : now < MainEndTime ? EventPhase.Main : EventPhase.Recap;

    /// <summary>Returns an id that is unique for this occurrence, for analytics.</summary>
    public string Format(string id) => Phase == EventPhase.NonEvent ? id : $"{id}_{EventId}_{RepeatCount}";

    public bool InTimeBoundary(DateTime time) => StartTime <= time && time <= EndTime;
}
