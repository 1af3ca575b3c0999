using Vantorial.Engine;

namespace QV;

/// <summary>Formats the age of a moment in the largest unit that fits: "5h", "3d", "2y".</summary>
public static class DateTimeUTCExtensions
{
    private const int DaysInYear = 365;

    /// <summary>Uses the server's clock.</summary>
    public static string DateUnitSinceNow(this Config.DateTimeUTC moment) => Age(ServerTimeManager.Instance.GetUTC() - moment.ToDateTime());

    /// <summary>Uses the device's clock.</summary>
    public static string DateUnitSinceNowRealtime(this Config.DateTimeUTC moment) => Age(World.Current.Clock.UtcNow - moment.ToDateTime());

    /// <summary>Ages below a minute and future times are shown as one minute.</summary>
    private static string Age(TimeSpan age) =>
        age.Days > DaysInYear ? $"{age.Days / DaysInYear}y"
        : age.Days >= 1 ? $"{age.Days}d"
        : age.Hours >= 1 ? $"{age.Hours}h"
        : $"{Math.Max(1, age.Minutes)}m";
}
