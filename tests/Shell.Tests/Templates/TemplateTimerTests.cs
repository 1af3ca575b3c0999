using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.Templates;

public sealed class TemplateTimerTests : TemplateTest
{
    [Fact]
    public void A_countdown_continues_with_the_next_phase_and_the_next_event()
    {
        var now = ServerTimeManager.Instance.GetUTC();
        DateTimeUTC At(int seconds) => DateTimeUTC.FromDateTime(now.AddSeconds(seconds));
        Data.Events["fair"] = new("fair", At(4), At(64), At(72), At(76), 0, "");
        Data.Events["feast"] = new("feast", At(0), At(0), At(7200), At(7200), 0, "");
        Words("fair", "event=fair");
        Words("feast", "event=feast");
        Words("nothing", "event=");
        var label = Part(new Label());
        label.Object.Add<CountdownTimerDisplay>();
        label.Object.Add(new TemplateAssetEventTimerDisplay
        {
            EventId = "{event}",
            PreviewText = "opens in {0}",
            MainText = "ends in {0}",
            RecapText = "ended, {0}"
        });
        string After(int seconds)
        {
            Frames(seconds * 64 + 2);
            return label.Text;
        }

        Setup("fair");
        Assert.Equal("", After(2));
        Assert.Equal("opens in 00m 57s", After(4));
        Assert.Equal("ends in 00m 05s", After(60));
        Assert.Equal("ended, 00m 01s", After(8));
        Setup("feast");
        Assert.Equal("ends in 01h 58m 43s", After(2));
        Setup("nothing");
        Assert.Equal("", After(0));
    }

    [Fact]
    public void A_countdown_to_a_moment_ends_at_zero()
    {
        var start = new DateTimeOffset(ServerTimeManager.Instance.GetUTC()).ToUnixTimeMilliseconds();
        Label Timer(string moment, string format)
        {
            var label = Part(new Label(), moment);
            label.Object.Add(new CountdownTimerDisplay { FormatString = "{0} to go" });
            label.Object.Add(new TemplateAssetCountdownTimer { DateTimeString = moment, TextFormat = format });
            return label;
        }

        var (later, past, wrong) = (Timer($"{start + 65_500}", ""), Timer($"{start / 1000}", "Only {0}!"), Timer("tomorrow", ""));
        Setup();
        World.Run();
        Assert.Equal(("01m 05s to go", "Only 00m 00s!", ""), (later.Text, past.Text, wrong.Text));
        Assert.Contains("'tomorrow'", Assert.Single(Errors));
    }
}
