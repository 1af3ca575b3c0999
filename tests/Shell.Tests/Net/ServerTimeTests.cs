namespace QV.Tests;

public sealed class ServerTimeTests : TestWorld
{
    private static ServerTimeManager Time => ServerTimeManager.Instance;

    private double Ahead => Math.Round((Time.GetUTC() - World.Clock.UtcNow).TotalMilliseconds);

    private void Sample(double ahead, bool travels = false) =>
        Time.SetServerTime((long)(World.Clock.UtcNow.AddMilliseconds(ahead) - DateTime.UnixEpoch).TotalMilliseconds, travels);

    [Fact]
    public void The_clock_offset_is_the_average_of_the_last_three_responses()
    {
        Assert.Equal(0, Ahead);
        foreach (var (sample, mean) in new[] { (5000, 5000), (7000, 6000), (6000, 6000), (9000, 7333) })
        {
            Sample(sample);
            Assert.Equal(mean, Ahead);
        }
    }

    [Fact]
    public void A_simulated_time_resets_the_clock_samples()
    {
        Sample(1000);
        Sample(86_400_000, travels: true);
        Assert.Equal(86_400_000, Ahead);
        Sample(2000);
        Assert.Equal(2000, Ahead);
        Time.ResetSamples();
        Assert.Equal(2000, Ahead);
        Sample(4000);
        Assert.Equal(4000, Ahead);
    }

    [Theory]
    [InlineData(0, 0, 59, "1m")]
    [InlineData(0, 59, 59, "59m")]
    [InlineData(23, 59, 0, "23h")]
    [InlineData(365 * 24, 0, 0, "365d")]
    [InlineData(366 * 24, 0, 0, "1y")]
    [InlineData(800 * 24, 0, 0, "2y")]
    [InlineData(-2, 0, 0, "1m")]
    public void Ages_are_short_and_never_below_a_minute(int hours, int minutes, int seconds, string text)
    {
        var moment = Config.DateTimeUTC.FromDateTime(World.Clock.UtcNow - new TimeSpan(hours, minutes, seconds));
        Assert.Equal(text, moment.DateUnitSinceNowRealtime());
    }

    [Fact]
    public void Ages_use_the_servers_clock()
    {
        Sample(ahead: 3 * 3600_000);
        Assert.Equal("3h", Config.DateTimeUTC.FromDateTime(World.Clock.UtcNow).DateUnitSinceNow());
    }
}
