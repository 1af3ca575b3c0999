namespace QV;

/// <summary>
/// Converts times in UTC to the time since 1970. <see cref="DateTimeOffset"/> takes a time of unspecified kind, such as
/// <see cref="DateTime.MinValue"/>, for one in the machine's time zone, and throws if that is out of range.
/// </summary>
public static class UnixTime
{
    extension(DateTime utc)
    {
        public long UnixSeconds => (utc - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;

        public long UnixMilliseconds => (utc - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;
    }
}
