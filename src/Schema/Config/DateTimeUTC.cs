namespace QV.Config;

/// <summary>A time in UTC. Comparisons use the calendar fields and ignore <see cref="Unix"/>.</summary>
public partial class DateTimeUTC : IComparable<DateTimeUTC>
{
    /// <summary>The current time, by the device's clock instead of the server's.</summary>
    public static DateTimeUTC Now => FromDateTime(DateTime.UtcNow);

    public static DateTimeUTC Epoc => FromDateTime(DateTime.UnixEpoch);

    private bool IsDate =>
        Year is >= 1 and <= 9999 && Month is >= 1 and <= 12 && Day >= 1 && Day <= DateTime.DaysInMonth(Year, Month)
        && Hour is >= 0 and <= 23 && Minute is >= 0 and <= 59 && Second is >= 0 and <= 59;

    public static DateTimeUTC FromDateTime(DateTime time)
    {
        var utc = time.ToUniversalTime();
        var milliseconds = (utc - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;
        return new((short)utc.Year, (sbyte)utc.Month, (sbyte)utc.Day, (sbyte)utc.Hour, (sbyte)utc.Minute, (sbyte)utc.Second, milliseconds);
    }

    /// <summary>Returns 1970-01-01 if the fields are not a valid date.</summary>
    public DateTime ToDateTime() =>
        IsDate ? new(Year, Month, Day, Hour, Minute, Second, DateTimeKind.Utc) : DateTime.UnixEpoch;

    public int CompareTo(DateTimeUTC? other) => other is null
        ? 1
        : (Year, Month, Day, Hour, Minute, Second).CompareTo((other.Year, other.Month, other.Day, other.Hour, other.Minute, other.Second));
}
