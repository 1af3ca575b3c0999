using QV.Config;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Formats the age of a moment in the largest unit that fits: "5h", "3d", "2y".</summary>
public static class DateTimeUTCExtensions
{
    private const int DaysInYear = 365;

    private static readonly LocalizedString AGE_YEARS = LocalizedString.Create("AGE_YEARS", "{0}y");
    private static readonly LocalizedString AGE_DAYS = LocalizedString.Create("AGE_DAYS", "{0}d");
    private static readonly LocalizedString AGE_HOURS = LocalizedString.Create("AGE_HOURS", "{0}h");
    private static readonly LocalizedString AGE_MINUTES = LocalizedString.Create("AGE_MINUTES", "{0}m");

    /// <summary>Uses the server's clock.</summary>
    public static string DateUnitSinceNow(this Config.DateTimeUTC moment) => Age(ServerTimeManager.Instance.GetUTC() - moment.ToDateTime());

    /// <summary>Uses the device's clock.</summary>
    public static string DateUnitSinceNowRealtime(this Config.DateTimeUTC moment) => Age(World.Current.Clock.UtcNow - moment.ToDateTime());

    /// <summary>Ages below a minute and future times are shown as one minute.</summary>
    private static string Age(TimeSpan age) =>
        age.Days > DaysInYear ? AGE_YEARS.Format(age.Days / DaysInYear)
        : age.Days >= 1 ? AGE_DAYS.Format(age.Days)
        : age.Hours >= 1 ? AGE_HOURS.Format(age.Hours)
        : AGE_MINUTES.Format(Math.Max(1, age.Minutes));
}
