using System.Globalization;
using System.Numerics;
using Vantorial.Engine;
using DisplayType = QV.CountdownTimerDisplay.DisplayType;

namespace QV.Tests.UI;

public sealed class TextTests : PageTest
{
    [Theory]
    [InlineData("1.05:03:09", DisplayType.Regular, "{0}", "1d 05h 03m 09s")]
    [InlineData("1.00:00:00", DisplayType.Regular, "{0}", "1d 00h 00m 00s")]
    [InlineData("12.05:03:09", DisplayType.Short, "{0}", "12d 05h")]
    [InlineData("02:10:09", DisplayType.Short, "{0} left", "02h 10m left")]
    [InlineData("05:03:09", DisplayType.Least, "{0}", "05h")]
    [InlineData("00:03:09", DisplayType.Least, "{0}", "03m")]
    [InlineData("00:00:00", DisplayType.Regular, "{0}", "00m 00s")]
    public void The_remaining_time_starts_with_its_largest_unit(string span, DisplayType type, string format, string expected) =>
        Assert.Equal(expected, CountdownTimerDisplay.FormatTimeSpan(TimeSpan.Parse(span, CultureInfo.InvariantCulture), type, format));

    [Fact]
    public void A_countdown_can_be_paused_and_ends_at_zero()
    {
        var label = Place("left", 0, 0, 100, 20).Add(new Label { Text = "soon" });
        var display = label.Object.Add<CountdownTimerDisplay>();
        Frames();
        Assert.Equal("", label.Text);
        display.SetupWithTargetDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(60.5));
        // Updates before the next frame is drawn, so that the old time isn't visible.
        Assert.Equal("01m 00s", label.Text);
        Frames(64);
        Assert.Equal("00m 59s", label.Text);
        display.PauseTimer();
        Frames(320);
        display.PauseTimer();
        Frames(320);
        Assert.Equal("00m 59s", label.Text);
        display.ResumeTimer();
        Frames(640);
        Assert.Equal("00m 49s", label.Text);
        Frames(6400);
        Assert.Equal("00m 00s", label.Text);
        display.Reset();
        Frames();
        Assert.Equal("", label.Text);
    }

    [Fact]
    public void A_text_field_moves_deletes_and_counts_whole_characters()
    {
        var sceneObject = Page.Make("ui/textField");
        sceneObject.Rect.SetInsetAndSize(10, 10, 200, 40);
        var field = sceneObject.NeedBelow<InputField>();
        field.Limit = 5;
        World.Tap(field.Object);
        World.Type("ab👨‍👩‍👧c");
        World.Type("👍🏽");
        World.Type("d");
        Assert.Equal("ab👨‍👩‍👧c👍🏽", field.Text);
        World.Type(Key.Backspace);
        World.Type(Key.Left);
        World.Type(Key.Backspace);
        Assert.Equal("abc", field.Text);
    }

    [Fact]
    public void Skin_tones_share_a_picture_and_unknown_emoji_fall_back_to_the_fonts()
    {
        var sprites = World.Service<TextSprites>();
        Assert.Equal(sprites.FindEmoji("👍", 0).Picture, sprites.FindEmoji("👍🏽", 0).Picture);
        Assert.Equal(4, sprites.FindEmoji("👍🏽", 0).Length);
        Assert.NotNull(sprites.FindEmoji("❤️", 0).Picture);
        Assert.Null(sprites.FindEmoji("™️", 0).Picture);
        Assert.Equal((sprites.FindSprite("fffd"), 2), sprites.FindEmoji("\U0001F24F", 0));
        Assert.Null(sprites.FindSprite("../ui/panel"));
    }

    [Fact]
    public void A_multiplier_stays_until_it_is_killed_and_is_reset_when_reused()
    {
        var template = Place("combo", 0, 0, 60, 30);
        template.Add<Label>();
        template.Add<OrdinalText>();
        template.Active = false;
        var pool = new ObjectPool(template, 0, Page);
        var view = pool.SpawnObject().Need<OrdinalText>();
        var label = view.Get<Label>()!;
        view.SetOrdinal(2.25f);
        Assert.Equal("2.2x", label.Text);
        Frames(64);
        Assert.Equal(1, label.Color.A);
        Frames(128);
        Assert.Equal((0, false), (label.Color.A, view.IsPooled));
        view.Kill();
        Frames();
        Assert.True(view.IsPooled);

        Assert.Equal(view.Object, pool.SpawnObject());
        Assert.Equal(Vector3.One, view.Transform.LocalScale);
        view.Transform.LocalScale = new(2);
        view.SetOrdinal(2.25f);
        Frames(64);
        Assert.Equal((1, new Vector3(2)), (label.Color.A, view.Transform.LocalScale));
    }

    [Theory]
    [InlineData("https://example.org/news", 100, "https://example.org/news")]
    [InlineData("https://example.org/news", 300, null)]  // outside of the text
    [InlineData("file:///etc/passwd", 100, null)]
    [InlineData("", 100, null)]
    public void A_tapped_link_opens_the_web_address_that_the_configuration_has_for_it(string url, float width, string? opened)
    {
        var browser = new Browser();
        World.Provide<Device>(browser);
        ConfigManager.Instance.Use(new() { SocialLinks = new() { ["news"] = new() { SocialLinkId = "news", Url = url } } });
        var label = Place("text", 10, 10, width, 20).Add(new Label { Text = "See <link=news>what is new</link>", Align = LayoutAlign.MiddleLeft });
        label.Object.Add<InteractiveItem>();
        label.Object.Add<TextLinkHarness>();
        World.Tap(label.Object);
        Assert.Equal(opened, browser.Opened);
    }
}
