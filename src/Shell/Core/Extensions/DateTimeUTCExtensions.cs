using Vantorial.Engine;

namespace QV;

/// <summary>How long ago something was, in the largest unit that fits: "5h", "3d", "2y".</summary>
public static class DateTimeUTCExtensions
{
    private const int DaysInYear = 365;

    /// <summary>By the server's clock.</summary>
    public static string DateUnitSinceNow(this Config.DateTimeUTC moment) => Age(ServerTimeManager.Instance.GetUTC() - moment.ToDateTime());

    /// <summary>By the clock of the device.</summary>
    public static string DateUnitSinceNowRealtime(this Config.DateTimeUTC moment) => Age(World.Current.Clock.UtcNow - moment.ToDateTime());

    /// <summary>What is less than a minute old, or still to come, counts as a minute old.</summary>
    private static string Age(TimeSpan age) =>
        age.Days > DaysInYear ? $"{age.Days / DaysInYear}y"
        : age.Days >= 1 ? $"{age.Days}d"
        : age.Hours >= 1 ? $"{age.Hours}h"
        : $"{Math.Max(1, age.Minutes)}m";
}
