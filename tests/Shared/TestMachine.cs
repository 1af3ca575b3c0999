using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vantorial.Tests;

/// <summary>
/// Runs the tests alike on all machines: with numbers as in English, and in a time zone far from UTC, so that they fail where
/// code takes a time in UTC for local time.
/// </summary>
internal static class TestMachine
{
    private const double PatienceSeconds = 25;

    /// <summary>
    /// The longest wait for files and responses, in real time. The environment variable TEST_PATIENCE sets another number of seconds for slow
    /// machines.
    /// </summary>
    public static TimeSpan Patience { get; } = TimeSpan.FromSeconds(
        double.TryParse(Environment.GetEnvironmentVariable("TEST_PATIENCE"), CultureInfo.InvariantCulture, out var seconds) ? seconds : PatienceSeconds);

    [ModuleInitializer]
    internal static void SetUp()
    {
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        Environment.SetEnvironmentVariable("TZ", "Asia/Tokyo");
        TimeZoneInfo.ClearCachedData();
    }
}
