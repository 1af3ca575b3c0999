using Vantorial.Engine;

namespace QV.Tests;

public sealed class ClockTimerTests : TestWorld
{
    private readonly Label _label;
    private readonly ClockTimerText _clock;
    private float _left = 60;

    public ClockTimerTests()
    {
        _label = new SceneObject("clock", World.AddScene("Battle").Root, layout: true).Add(new Label { Text = "{m:D2}:{s:D2}", Color = Color.White });
        _clock = _label.Object.Add(new ClockTimerText { TimerSource = () => _left });
    }

    [Theory]
    [InlineData("{m:D2}:{s:D2}", 65.4f, "", "01:05")]
    [InlineData("{ts}", 65.4f, "", "65")]
    [InlineData("{s}.{c:D2}", 9.25f, "", "9.25")]
    [InlineData("{d}d {h:D2}h", 93_600f, "", "1d 02h")]
    [InlineData("{s:D3}", 5f, "0", "5")]
    [InlineData("{s}", 0f, "", "TIME UP")]
    public void The_time_uses_its_format(string format, float left, string trim, string text)
    {
        _clock.SetupFormat(format);
        (_clock.TrimStr, _left) = (trim, left);
        _clock.ForceUpdate();
        Assert.Equal(text, _label.Text);
    }

    [Fact]
    public void The_last_seconds_are_red_and_a_paused_clock_is_grey()
    {
        CountTo(9.01f);
        CountTo(8.99f);
        Assert.True(_clock.Transform.LocalScale.X > 1.2f);
        Assert.Equal(Color.White, _label.Color);
        Frames(2);
        Assert.Equal((1, _clock.DisabledColor), (_clock.Transform.LocalScale.X, _label.Color));
        _left = 40;
        Frames();
        Assert.Equal(Color.White, _label.Color);
        CountTo(3.01f);
        CountTo(2.99f);
        Assert.True(_label.Color.R > 0.9f && _label.Color.G < 0.5f, $"{_label.Color}");
    }

    [Fact]
    public void A_defeat_and_the_last_turn_have_their_own_texts()
    {
        (_left, _clock.Defeat) = (0, true);
        _clock.ForceUpdate();
        Assert.Equal("DEFEAT", _label.Text);
        (_left, _clock.OutOfTurns) = (12, true);
        Frames();
        Assert.Equal("OUT OF\nTURNS", _label.Text);
    }

    private void CountTo(float left)
    {
        _left = left;
        Frames();
    }
}
