using QV.Config;

namespace QV;

public sealed class TimerDisplayUtil : IStaticLocalizer
{
    private static readonly LocalizedString TIMER_DAYS_FORMAT = LocalizedString.Create("TIMER_DAYS_FORMAT", "{0:D0}d");
    private static readonly LocalizedString TIMER_HOURS_FORMAT = LocalizedString.Create("TIMER_HOURS_FORMAT", "{1:D2}h");
    private static readonly LocalizedString TIMER_MINUTES_FORMAT = LocalizedString.Create("TIMER_MINUTES_FORMAT", "{2:D2}m");
    private static readonly LocalizedString TIMER_SECONDS_FORMAT = LocalizedString.Create("TIMER_SECONDS_FORMAT", "{3:D2}s");

    private static readonly LocalizedString[] PartFormats = [TIMER_DAYS_FORMAT, TIMER_HOURS_FORMAT, TIMER_MINUTES_FORMAT, TIMER_SECONDS_FORMAT];

    /// <summary>Formats from the largest non-zero unit down to seconds: "1d:02h:03m:04s".</summary>
    /// <param name="shortForm">Whether to use at most two units.</param>
    public static string FormatTimeSpan(TimeSpan timeSpan, bool shortForm, string prefix = "", string suffix = "", string separator = ":") =>
        prefix + Format(timeSpan, PartFormats, shortForm ? 2 : PartFormats.Length, string.IsNullOrEmpty(separator) ? ":" : separator) + suffix;

    /// <summary>Formats in at most two units, without those that are zero: "1h 30m", "4h".</summary>
    public static string FormatDuration(TimeSpan duration)
    {
        var parts = FormatTimeSpan(duration, shortForm: true, separator: " ").Split(' ');
        return string.Join(' ', parts.Select(static part => part.TrimStart('0')).Where(static part => part.Length > 0 && char.IsDigit(part[0])));
    }

    /// <param name="units">The formats for days, hours, minutes and seconds. Each receives all four values, as items
    /// 0 to 3.</param>
    /// <param name="most">The maximum number of units, from the largest non-zero one.</param>
    internal static string Format(TimeSpan span, LocalizedString[] units, int most, string separator)
    {
        var first = span.Days != 0 ? 0 : span.Hours != 0 ? 1 : 2;
        return string.Join(separator, units.Skip(first).Take(most).Select(unit => unit.Format(span.Days, span.Hours, span.Minutes, span.Seconds)));
    }
}
