using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vantorial.Tests;

/// <summary>
/// Runs the tests alike on all machines: with numbers as in English, and in a time zone far from UTC, so that they fail where
/// code takes a time in UTC for local time.
/// </summary>
internal static class TestMachine
{
    [ModuleInitializer]
    internal static void SetUp()
    {
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        Environment.SetEnvironmentVariable("TZ", "Asia/Tokyo");
        TimeZoneInfo.ClearCachedData();
    }
}
