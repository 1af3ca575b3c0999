namespace QV.Config;

/// <summary>
/// A scheduled event. Preview, main phase and recap follow each other and can repeat at a fixed interval. Start times
/// are inclusive, end times exclusive.
/// </summary>
public partial class Event
{
    /// <summary><see cref="After"/> is the time between a recap and the next preview; <see cref="None"/> means that there is no boundary.</summary>
    public enum Phase { Before, Preview, Main, Recap, After, None }

    private bool Repeats => RepeatSeconds > 0;

    private TimeSpan Period => TimeSpan.FromSeconds(RepeatSeconds);

    /// <summary>Moves a time of the schedule to its current or next repetition. Events without repetitions keep the original time.</summary>
    public DateTime GetForwardTime(DateTimeUTC time, DateTime now)
    {
        var first = time.ToDateTime();
        if (!Repeats || now <= first) return first;
        var periods = (now - first + Period - new TimeSpan(1)).Ticks / Period.Ticks;
        return first + periods * Period;
    }

    /// <summary>Returns the next start of a phase. <see cref="Phase.After"/> starts at the end of the recap.</summary>
    public DateTime NextPhaseStart(Phase phase, DateTime now) => StartOf(phase) is { } start ? GetForwardTime(start, now) : DateTime.MaxValue;

    /// <summary>Returns the next time after now at which the event enters or leaves one of the phases.</summary>
    /// <param name="unionPhases">Whether consecutive phases count as one.</param>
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

    /// <summary>Returns the start of the first of these phases in the first repetition.</summary>
    public DateTime GetAbsoluteStartTime(EventPhases phases) =>
        Boundaries(phases, unionPhases: true) is [var first, ..] ? StartOf(first)!.ToDateTime() : DateTime.MinValue;

    /// <summary>Whether the event is in a phase. <see cref="Phase.Before"/> is the time before the first repetition.</summary>
    public bool InPhase(Phase phase, DateTime now)
    {
        var (first, end) = (PreviewStartTime.ToDateTime(), RecapEndTime.ToDateTime());
        var unrepeated = GetUnrepeatedNow(now, repeat: 0);
        return phase switch
        {
            Phase.Before => now < first,
            Phase.Preview => Inside(unrepeated, first, MainStartTime.ToDateTime()),
            Phase.Main => Inside(unrepeated, MainStartTime.ToDateTime(), MainEndTime.ToDateTime()),
            Phase.Recap => Inside(unrepeated, MainEndTime.ToDateTime(), end),
            Phase.After => Repeats ? Inside(unrepeated, end, first + Period) : now > end,
            _ => false,
        };
    }

    public static bool Inside(DateTime now, DateTime start, DateTime end) => start <= now && now < end;

    /// <summary>Moves a time to the same position in another repetition; 0 is the first one.</summary>
    public DateTime GetUnrepeatedNow(DateTime target, int repeat)
    {
        if (!Repeats) return target;
        var (first, periods) = (PreviewStartTime.ToDateTime(), PeriodsUntil(target));
        return first.AddMilliseconds(Math.Round((periods - Math.Floor(periods) + repeat) * Period.TotalMilliseconds));
    }

    /// <summary>Returns the number of the current repetition, from 0. Negative before the first one.</summary>
    public int GetRepeatWindow(DateTime now) => Repeats ? (int)Math.Floor(PeriodsUntil(now)) : 0;

    /// <summary>Returns the current repetition if it is in one of the phases, otherwise null.</summary>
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

    private double PeriodsUntil(DateTime time) => (time - PreviewStartTime.ToDateTime()) / Period;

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

    /// <summary>Returns the phases whose start is a boundary. The last one is not part of the requested phases.</summary>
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
