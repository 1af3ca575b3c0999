using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class EventViewTests : TestWorld
{
    private static DateTime Now => ServerTimeManager.Instance.GetUTC();

    /// <summary>
    /// Adds an event whose preview starts now. The other values are the minutes until its main phase, its recap and
    /// its end.
    /// </summary>
    private static void AddFair(int main = 2, int recap = 6, int end = 8, int repeat = 0)
    {
        var start = Now;
        DateTimeUTC At(int minutes) => DateTimeUTC.FromDateTime(start.AddMinutes(minutes));
        ConfigManager.Instance.Use(new() { Events = new() { ["fair"] = new("fair", At(0), At(main), At(recap), At(end), repeat * 60, "") } });
    }

    private static Gate2 During(EventPhases phases) => new() { Event = new(["fair"], phases) };

    private void Pass(double seconds) => Frames(1, seconds);

    [Fact]
    public void Event_content_changes_exactly_at_the_phase_boundaries()
    {
        var scene = World.Load("Events");
        var states = "";
        for (var second = 0; second < 24; second++)
        {
            if (second > 0) Pass(1);
            var poster = scene.Root.Find("matinee")!;
            states += !poster.Active ? '-' : poster.Find("locked")!.Active ? 'L' : poster.Find("open")!.Active ? 'O' : 'c';
        }
        Assert.Equal("LLLLLOOOOOOOOcccc-------", states);
    }

    private (EventInfoBanner Banner, Label Text) Banner()
    {
        var banner = new SceneObject("banner", World.AddScene("Test").Root, layout: true).Add<EventInfoBanner>();
        var text = new SceneObject("timer", banner.Object, layout: true);
        var label = text.Add<Label>();
        text.Add<CountdownTimerDisplay>();
        text.Add<EventInfoTimer>();
        return (banner, label);
    }

    [Fact]
    public void A_banner_counts_down_to_the_next_phase_and_to_the_next_repetition()
    {
        AddFair(repeat: 10);
        var (banner, text) = Banner();
        banner.Setup(During(EventPhases.PreviewMainRecap));
        var texts = new List<string>();
        foreach (var minutes in new[] { 0.5, 1.5, 4, 2, 2 })
        {
            Pass(minutes * 60);
            Frames();
            texts.Add(text.Text);
        }
        Assert.Equal(["Starts: 01m 29s", "Ends: 03m 59s", "Ended", "", "Starts: 01m 59s"], texts);
        banner.Setup(new Gate2 { NoOp = new() });
        Assert.False(text.Object.Active);
    }

    [Fact]
    public void An_offer_with_merged_phases_still_shows_when_it_starts()
    {
        AddFair();
        var (banner, text) = Banner();
        banner.Setup(UnlockUtils.GetEventInfo(During(EventPhases.PreviewMainRecap), unionPhases: true));
        Frames(2, 0.5);
        Assert.Equal("Starts: 01m 59s", text.Text);
        Pass(120);
        Frames();
        Assert.StartsWith("Ends: 0", text.Text);
        Pass(300);
        Frames();
        Assert.Equal("Ended", text.Text);
    }

    [Fact]
    public void A_countdown_finds_an_event_that_is_added_later()
    {
        var view = new SceneObject("view", World.AddScene("Test").Root, layout: true).Add<LiteralTemplateSource>();
        var label = view.Object.Add<Label>();
        view.Object.Add<CountdownTimerDisplay>();
        view.Object.Add(new EventTimerDisplay { EventId = "fair" });
        Frames(4, 0.25);
        Assert.Equal("", label.Text);
        AddFair();
        Frames(2, 0.5);
        Assert.Equal("Starts: 01m 59s", label.Text);
        Pass(125);
        Frames();
        Assert.StartsWith("Ends: 03m", label.Text);
    }

    [Fact]
    public void Objects_can_be_removed_during_notifications_and_destroyed_ones_are_skipped()
    {
        AddFair();
        var root = World.AddScene("Test").Root;
        var enabler = root.Add<EventEnabler>();
        var changes = new List<string>();
        var mayLeave = false;
        foreach (var name in new[] { "leaver", "ghost", "stayer" })
        {
            var registered = new SceneObject(name, root).Add<EventEnabledObject>();
            registered.SetGates(During(EventPhases.Main), changed =>
            {
                changes.Add(changed.Name);
                if (mayLeave && changed.Name == "leaver") enabler.UnregisterEventEnabledObject(registered);
            });
            enabler.RegisterEventEnabledObject(registered);
        }
        root.Find("ghost")!.Destroy();
        changes.Clear();
        mayLeave = true;
        Pass(119);
        Assert.Empty(changes);
        Pass(1);
        Assert.Equal(["leaver", "stayer"], changes.Distinct());
        changes.Clear();
        Pass(240);
        Assert.Equal(["stayer"], changes);
    }

    [Theory]
    [InlineData("1.02:03:04", false, "1d:02h:03m:04s")]
    [InlineData("1.02:03:04", true, "1d:02h")]
    [InlineData("03:00:00", false, "03h:00m:00s")]
    [InlineData("00:00:07", true, "00m:07s")]
    public void A_duration_starts_with_its_largest_unit(string time, bool isShort, string text) =>
        Assert.Equal($"<{text}>", TimerDisplayUtil.FormatTimeSpan(TimeSpan.Parse(time, System.Globalization.CultureInfo.InvariantCulture), isShort, "<", ">"));
}
