namespace QV.Config;

/// <summary>A moment in UTC. It compares by its calendar fields; two that differ in <see cref="Unix"/> alone are at the same time.</summary>
public partial class DateTimeUTC : IComparable<DateTimeUTC>
{
    /// <summary>By the clock of the device, not the server's.</summary>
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

    /// <summary>Fields that make no date give the beginning of 1970.</summary>
    public DateTime ToDateTime() =>
        IsDate ? new(Year, Month, Day, Hour, Minute, Second, DateTimeKind.Utc) : DateTime.UnixEpoch;

    public int CompareTo(DateTimeUTC? other) => other is null
        ? 1
        : (Year, Month, Day, Hour, Minute, Second).CompareTo((other.Year, other.Month, other.Day, other.Hour, other.Minute, other.Second));
}
