using QV.Config;

namespace QV;

public sealed class TimerDisplayUtil : IStaticLocalizer
{
    // Days, hours, minutes and seconds are the items 0 to 3, so that a language can put them in its own order.
    private static readonly LocalizedString[] PartFormats =
    [
        LocalizedString.Create("TIMER_DAYS_FORMAT", "{0:D0}d"),
        LocalizedString.Create("TIMER_HOURS_FORMAT", "{1:D2}h"),
        LocalizedString.Create("TIMER_MINUTES_FORMAT", "{2:D2}m"),
        LocalizedString.Create("TIMER_SECONDS_FORMAT", "{3:D2}s"),
    ];

    /// <summary>From the largest unit that counts down to seconds: "1d:02h:03m:04s".</summary>
    /// <param name="shortForm">No more than two units.</param>
    public static string FormatTimeSpan(TimeSpan timeSpan, bool shortForm, string prefix = "", string suffix = "", string separator = ":") =>
        prefix + Format(timeSpan, PartFormats, shortForm ? 2 : PartFormats.Length, string.IsNullOrEmpty(separator) ? ":" : separator) + suffix;

    /// <param name="most">How many units, from the largest one that counts.</param>
    internal static string Format(TimeSpan span, LocalizedString[] units, int most, string separator)
    {
        var first = span.Days != 0 ? 0 : span.Hours != 0 ? 1 : 2;
        var template = string.Join(separator, units.Skip(first).Take(most).Select(unit => unit.LocalizedValue));
        return Util.Format(template, span.Days, span.Hours, span.Minutes, span.Seconds);
    }
}
