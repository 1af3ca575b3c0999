namespace QV.Config;

/// <summary>
/// Preview, main part and recap follow one another, and all of it may come again after a fixed time. Each phase begins at
/// its first moment and is over at its last.
/// </summary>
public partial class Event
{
    /// <summary>After one recap and before the next preview it is <see cref="After"/>; <see cref="None"/> is no boundary at all.</summary>
    public enum Phase { Before, Preview, Main, Recap, After, None }

    private bool Repeats => RepeatSeconds > 0;

    private TimeSpan Period => TimeSpan.FromSeconds(RepeatSeconds);

    /// <summary>When a moment of the schedule comes next, or comes now. One that doesn't come again stays where it was.</summary>
    public DateTime GetForwardTime(DateTimeUTC time, DateTime now)
    {
        var first = time.ToDateTime();
        if (!Repeats || now <= first) return first;
        var periods = (now - first + Period - new TimeSpan(1)).Ticks / Period.Ticks;
        return first + periods * Period;
    }

    /// <summary>When a phase begins next; <see cref="Phase.After"/> begins with the end of the recap.</summary>
    public DateTime NextPhaseStart(Phase phase, DateTime now) => StartOf(phase) is { } start ? GetForwardTime(start, now) : DateTime.MaxValue;

    /// <summary>The next moment, after now, at which something changes for whom these phases count.</summary>
    /// <param name="unionPhases">Phases that follow one another count as one.</param>
    public DateTime? FindNextBoundary(DateTime now, EventPhases phases, bool unionPhases)
    {
        DateTime? earliest = null;
        foreach (var boundary in Boundaries(phases, unionPhases))
        {
            var start = NextPhaseStart(boundary, now);
            if (start == now && Repeats) start += Period;
            if (start > now && !(start >= earliest)) earliest = start;
        }
        return earliest;
    }

    /// <summary>When the first of the phases began for the first time.</summary>
    public DateTime GetAbsoluteStartTime(EventPhases phases) =>
        Boundaries(phases, unionPhases: true) is [var first, ..] ? StartOf(first)!.ToDateTime() : DateTime.MinValue;

    /// <summary>This time that it takes place, if it does so now in one of the phases.</summary>
    internal EventInfo? InfoAt(DateTime now, EventPhases phases, bool unionPhases)
    {
        var first = PreviewStartTime.ToDateTime();
        var elapsed = (long)(now - first).TotalSeconds;
        if (elapsed < 0) return null;
        var repeatCount = Repeats ? (int)(elapsed / RepeatSeconds) : 0;
        var offset = repeatCount * Period;
        var position = first.AddSeconds(elapsed) - offset;
        if (position >= RecapEndTime.ToDateTime()) return null;

        var (phase, start, end) = position < MainStartTime.ToDateTime() ? (Phase.Preview, PreviewStartTime, MainStartTime)
            : position < MainEndTime.ToDateTime() ? (Phase.Main, MainStartTime, MainEndTime)
            : (Phase.Recap, MainEndTime, RecapEndTime);
        if (!Has(phases, phase)) return null;
        if (unionPhases && Boundaries(phases, unionPhases: true) is [var opening, var closing]) (start, end) = (StartOf(opening)!, StartOf(closing)!);
        return new()
        {
            Phase = phase switch { Phase.Preview => EventPhase.Preview, Phase.Main => EventPhase.Main, _ => EventPhase.Recap },
            StartTime = start.ToDateTime() + offset,
            EndTime = end.ToDateTime() + offset,
            MainStartTime = MainStartTime.ToDateTime() + offset,
            MainEndTime = MainEndTime.ToDateTime() + offset,
            EventId = EventId,
            RepeatCount = repeatCount,
        };
    }

    private DateTimeUTC? StartOf(Phase phase) => phase switch
    {
        Phase.Preview => PreviewStartTime,
        Phase.Main => MainStartTime,
        Phase.Recap => MainEndTime,
        Phase.After => RecapEndTime,
        _ => null,
    };

    private static bool Has(EventPhases phases, Phase phase) => phase switch
    {
        Phase.Preview => phases is EventPhases.PreviewMainRecap or EventPhases.Preview or EventPhases.PreviewMain,
        Phase.Main => phases is EventPhases.PreviewMainRecap or EventPhases.Main or EventPhases.PreviewMain or EventPhases.MainRecap,
        _ => phases is EventPhases.PreviewMainRecap or EventPhases.Recap or EventPhases.MainRecap,
    };

    /// <summary>The phases at whose beginning something changes. The last one is no part of them any more.</summary>
    private static ReadOnlySpan<Phase> Boundaries(EventPhases phases, bool unionPhases) => (phases, unionPhases) switch
    {
        (EventPhases.PreviewMainRecap, false) => [Phase.Preview, Phase.Main, Phase.Recap, Phase.After],
        (EventPhases.PreviewMainRecap, true) => [Phase.Preview, Phase.After],
        (EventPhases.PreviewMain, false) => [Phase.Preview, Phase.Main, Phase.Recap],
        (EventPhases.PreviewMain, true) => [Phase.Preview, Phase.Recap],
        (EventPhases.MainRecap, false) => [Phase.Main, Phase.Recap, Phase.After],
        (EventPhases.MainRecap, true) => [Phase.Main, Phase.After],
        (EventPhases.Preview, _) => [Phase.Preview, Phase.Main],
        (EventPhases.Main, _) => [Phase.Main, Phase.Recap],
        (EventPhases.Recap, _) => [Phase.Recap, Phase.After],
        _ => [],
    };
}
