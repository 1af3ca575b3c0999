using System.Globalization;
using QV.Config;
using Vantorial.Tests;
using static QV.Config.EventPhases;

namespace Vantorial.Schema.Tests;

public sealed class EventTests
{
    private static readonly DateTime Start = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly SmallGame _game = new();

    /// <summary>Adds an event: preview at 0:00, main phase from 0:02 to 0:06, recap until 0:08, optionally repeated at 0:10.</summary>
    private void Add(string id, bool repeats = true, string parent = "", double later = 0)
    {
        DateTimeUTC At(double minutes) => DateTimeUTC.FromDateTime(Start.AddMinutes(minutes + later));
        _game.Data.Events[id] = new(id, At(0), At(2), At(6), At(8), repeats ? 600 : 0, parent);
    }

    private void SetTime(string minutes) => _game.Time = Start + TimeSpan.ParseExact(minutes, @"m\:ss", CultureInfo.InvariantCulture);

    private string Show(DateTime time) => time == DateTime.MinValue ? "never" : (time - Start).ToString(@"h\:mm", CultureInfo.InvariantCulture);

    [Theory]
    [InlineData("0:00", "Preview 0:00-0:02 #0")]
    [InlineData("1:59", "Preview 0:00-0:02 #0")]
    [InlineData("2:00", "Main 0:02-0:06 #0")]
    [InlineData("6:00", "Recap 0:06-0:08 #0")]
    [InlineData("8:00", "nothing")]
    [InlineData("9:59", "nothing")]
    [InlineData("33:00", "Main 0:32-0:36 #3")]
    public void An_event_goes_through_its_phases_and_repeats(string now, string expected)
    {
        Add("fair");
        SetTime(now);
        var info = _game.Data.GetEventInfo(["unheard of", "fair"], PreviewMainRecap, unionPhases: false);
        Assert.Equal(expected, info is null ? "nothing" : $"{info.Phase} {Show(info.StartTime)}-{Show(info.EndTime)} #{info.RepeatCount}");
    }

    /// <param name="minutes">The time since the first preview.</param>
    /// <param name="window">The number of the repetition.</param>
    [Theory]
    [InlineData(true, -9, "Before Preview", -1)]
    [InlineData(true, -1, "Before After", -1)]
    [InlineData(true, 0, "Preview", 0)]
    [InlineData(true, 2, "Main", 0)]
    [InlineData(true, 26, "Recap", 2)]
    [InlineData(true, 28, "After", 2)]
    [InlineData(true, 30, "Preview", 3)]
    [InlineData(false, -1, "Before", 0)]
    [InlineData(false, 7, "Recap", 0)]
    [InlineData(false, 8, "", 0)]
    [InlineData(false, 33, "After", 0)]
    public void An_event_is_in_a_phase_of_its_first_repetition(bool repeats, double minutes, string phases, int window)
    {
        Add("fair", repeats);
        var (fair, now) = (_game.Data.Events["fair"], Start.AddMinutes(minutes));
        Assert.Equal(phases, string.Join(' ', Enum.GetValues<Event.Phase>().Where(phase => fair.InPhase(phase, now))));
        Assert.Equal(window, fair.GetRepeatWindow(now));
        Assert.Equal(repeats ? now.AddMinutes(10 * (2 - window)) : now, fair.GetUnrepeatedNow(now, repeat: 2));
    }

    [Theory]
    [InlineData(PreviewMainRecap, "0:00-0:08")]
    [InlineData(PreviewMain, "0:00-0:06")]
    [InlineData(MainRecap, "0:02-0:08")]
    [InlineData(Main, "0:02-0:06")]
    [InlineData(Recap, "nothing")]
    public void Combined_phases_have_one_start_and_one_end(EventPhases phases, string window)
    {
        Add("fair");
        SetTime("3:00");
        var info = _game.Data.GetEventInfo(["fair"], phases, unionPhases: true);
        Assert.Equal(window, info is null ? "nothing" : $"{Show(info.StartTime)}-{Show(info.EndTime)}");
    }

    [Theory]
    [InlineData("0:00", Main, false, true, "0:02")]
    [InlineData("2:00", Main, false, true, "0:06")]
    [InlineData("7:00", Main, false, true, "0:12")]
    [InlineData("7:00", Main, false, false, "never")]
    [InlineData("1:00", PreviewMainRecap, false, true, "0:02")]
    [InlineData("1:00", PreviewMainRecap, true, true, "0:08")]
    [InlineData("8:00", PreviewMainRecap, true, true, "0:10")]
    [InlineData("0:00", (EventPhases)9, true, true, "never")]
    public void FindForwardEvent_returns_the_next_change(string now, EventPhases phases, bool together, bool repeats, string next)
    {
        Add("fair", repeats);
        SetTime(now);
        Assert.Equal(next, Show(_game.Data.FindForwardEvent(["fair"], phases, together)));
    }

    [Fact]
    public void A_child_event_is_only_active_during_its_parent()
    {
        Add("parent", repeats: false);
        Add("child", repeats: false, "parent", later: 5);
        SetTime("7:30");
        Assert.NotNull(_game.Data.GetEventInfo(["child"], PreviewMainRecap, false));
        Assert.Equal("0:08", Show(_game.Data.FindForwardEvent(["child"], PreviewMainRecap, true)));
        SetTime("8:00");
        Assert.Null(_game.Data.GetEventInfo(["child"], PreviewMainRecap, false));
    }

    [Fact]
    public void Events_with_circular_parents_are_never_active()
    {
        Add("hen", parent: "egg");
        Add("egg", parent: "hen");
        Assert.Null(_game.Data.GetEventInfo(["hen"], PreviewMainRecap, false));
        Assert.Equal("0:02", Show(_game.Data.FindForwardEvent(["hen"], Main, false)));
    }

    [Fact]
    public void Content_without_an_event_is_always_active()
    {
        var info = _game.Data.GetEventInfo([], Main, false)!;
        Assert.Equal((EventPhase.NonEvent, "door"), (info.Phase, info.Format("door")));
        Assert.Equal(DateTime.MaxValue, _game.Data.FindForwardEvent([], Main, false));
        Assert.Equal(DateTime.MaxValue, _game.Data.GetEarliestStartTime(["unheard of"], Main));
        Add("fair");
        Assert.Equal("0:06", Show(_game.Data.GetEarliestStartTime(["fair"], Recap)));
        Assert.Equal("door_fair_0", _game.Data.GetEventInfo(["fair"], Preview, false)!.Format("door"));
    }
}
