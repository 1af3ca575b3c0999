using System.Globalization;
using QV.Server;

namespace QV.Tests;

/// <summary>The machine's clock is set while the server runs, or is wrong for a moment.</summary>
public sealed class SteadyTimeTests
{
    private static readonly DateTime Start = new(2027, 3, 3, 12, 0, 0, DateTimeKind.Utc);

    private readonly SteadyTime _time;
    private TimeSpan _passed, _error;

    public SteadyTimeTests()
    {
        _time = new(() => Start + _passed + _error, () => _passed);
        _time.Read();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-5)]
    [InlineData(200_000)]
    public void A_jump_of_the_clock_counts_only_after_it_has_held_for_ten_minutes(int hours)
    {
        Assert.Equal(0, ErrorAfter(11, hours: 0));
        // The clock is wrong twice for a moment, and the machine sleeps in between.
        foreach (var (minutes, error) in new[] { (1, hours), (8, hours), (1, 0), (600, 0), (1, hours), (9, hours) })
            Assert.Equal(0, ErrorAfter(minutes, error));
        Assert.Equal(hours, ErrorAfter(1, hours));
        Assert.Equal(hours, ErrorAfter(600, hours));
    }

    [Theory]
    [InlineData(-2)]
    [InlineData(200_000)]
    public void A_clock_that_is_corrected_soon_after_the_start_counts_at_once(int hours)
    {
        Assert.Equal(hours, ErrorAfter(1, hours));
        Assert.Equal(hours, ErrorAfter(60, hours));
    }

    /// <summary>Otherwise a laptop that wakes up would show yesterday.</summary>
    [Fact]
    public void Each_jump_counts_at_once_where_it_is_unknown_how_long_the_machine_has_slept()
    {
        var time = new SteadyTime(() => Start + _passed, static () => TimeSpan.Zero);
        foreach (var hours in new[] { 0, 1, 10 })
        {
            _passed += TimeSpan.FromHours(hours);
            Assert.Equal(Start + _passed, time.Read());
        }
    }

    [Fact]
    public void The_uptime_of_the_machine_is_the_one_with_sleep()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "only Linux has a file with the uptime");
        var expected = double.Parse(File.ReadAllText("/proc/uptime").Split(' ')[0], CultureInfo.InvariantCulture);
        Assert.InRange(SteadyTime.ReadUptime().TotalSeconds, expected - 0.1, expected + 60);
    }

    /// <summary>Returns by how many hours the time is wrong after these minutes, in which the clock was.</summary>
    private double ErrorAfter(int minutes, int hours)
    {
        _passed += TimeSpan.FromMinutes(minutes);
        _error = TimeSpan.FromHours(hours);
        return (_time.Read() - Start - _passed).TotalHours;
    }
}
