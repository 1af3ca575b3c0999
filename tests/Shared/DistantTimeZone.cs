using System.Runtime.CompilerServices;

namespace Vantorial.Tests;

/// <summary>Runs all tests in a time zone far from UTC, so that they fail where code takes a time in UTC for local time.</summary>
internal static class DistantTimeZone
{
    [ModuleInitializer]
    internal static void Enter()
    {
        Environment.SetEnvironmentVariable("TZ", "Asia/Tokyo");
        TimeZoneInfo.ClearCachedData();
    }
}
