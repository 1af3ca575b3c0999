using System.Globalization;
using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.Core;

public sealed class ProfilingTests : TestWorld
{
    public ProfilingTests() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    [Fact]
    public void A_sequence_logs_the_time_of_each_step()
    {
        // No sequence has started, so this event must leave no trace in the log.
        SequenceProfiler.Instance.NewEvent("nobody is listening");
        SequenceProfiler.Start("Load");
        Frames(1, 0.12);
        SequenceProfiler.Instance.NewEvent("Parse");
        // Disposing the inner sequence writes its end, with its own 30 ms, at 150 ms of the whole.
        using (var inner = SequenceProfiler.Instance.NewSubSequence("Heroes")) Frames(1, 0.03);
        // Never disposed, so stopping warns about it but still logs the outer sequence: 120 + 30 +
        // 150 = 300 ms.
        SequenceProfiler.Instance.NewSubSequence("Forgotten");
        Frames(1, 0.15);
        SequenceProfiler.Stop();
        // Nothing is running any more, and the count of two lines shows that this call logs
        // nothing.
        SequenceProfiler.Stop();
        Assert.Equal(2, Lines.Count);
        Assert.Equal("Warning: Sequence Profiler subsequence still running, ignoring", Lines[0]);
        Assert.StartsWith("Warning: 0ms: Load -> Start\n120ms: ", Lines[1]);
        Assert.EndsWith("150ms: Load -> Heroes -> End (30.0ms)\n300ms: Load -> End (300.0ms)\n", Lines[1]);
    }

    [Fact]
    public void Long_sequences_are_logged_eight_lines_at_a_time()
    {
        SequenceProfiler.Start("Load");
        // With the start and end lines this makes 20, logged as 8, 8 and 4.
        for (var i = 0; i < 18; i++) SequenceProfiler.Instance.NewEvent("step");
        SequenceProfiler.Stop();
        Assert.Equal([8, 8, 4], Lines.Select(lines => lines.Count(letter => letter == '\n')));
    }

    [Fact]
    public void The_frame_rate_is_the_average_of_the_last_frames()
    {
        var rate = Framerate.Instance;
        Assert.Equal((0, 0), (rate.Average, rate.StdDev));
        // Powers of two keep the rates exact: 32 and 64 average 48, and each is 16 away from that.
        Frames(1, 1 / 32d);
        Frames(1, 1 / 64d);
        Assert.Equal((48, 16), (rate.Average, rate.StdDev));
        // Now the latest 60 frames all run at 64, and the slow first frame no longer counts.
        Frames(59, 1 / 64d);
        Assert.Equal((64, 0), (rate.Average, rate.StdDev));
    }

    [Theory]
    [InlineData(0, false, "")]
    [InlineData(1, true, "64.00 fps")]
    public void The_frame_rate_is_hidden_by_default(int setting, bool shows, string text)
    {
        World.Service<StoredSettings>().Set(FramerateCounter.Setting, setting);
        var strip = new SceneObject("strip", layout: true);
        var counter = strip.Add(new FramerateCounter { FpsText = new SceneObject("text", strip).Add<Label>() });
        Frames(20);
        Assert.Equal((shows, text), (strip.ActiveInTree, counter.FpsText.Text));
    }

    [Fact]
    public void A_timer_logs_once()
    {
        var timer = new Code.Timer("{file} took {ms} ms", LogLevel.Warning);
        Frames(1, 0.25);
        // The message is written on the first disposal only. {file} is the name of the source file
        // that created the timer.
        timer.Dispose();
        timer.Dispose();
        Assert.Equal(["Warning: ProfilingTests.cs took 250 ms"], Lines);
    }

    /// <summary>
    /// Only http and https count, whatever their case, so the app's own scheme and "httpx" are
    /// passed over. The main address wins over the fallback if it qualifies, and if none does,
    /// nothing is opened.
    /// </summary>
    [Theory]
    [InlineData("vantorial://map", "HTTPS://example.org/a", "https://example.org/a")]
    [InlineData("httpx://example.org", "", null)]
    [InlineData("http://example.org", "https://other.example.org", "http://example.org/")]
    public void The_first_web_address_of_several_is_opened(string url, string fallback, string? opened)
    {
        var browser = new Browser();
        World.Provide<Device>(browser);
        VntPlugins.OpenUrlWithFallbacks(url, [fallback]);
        Assert.Equal(opened, browser.Opened);
    }

    /// <summary>
    /// Frames of 0.4 s reach 1.2 s in the third frame, so the movement must stop at the exact
    /// distance instead of overshooting.
    /// </summary>
    [Theory]
    [InlineData(0.125)]
    [InlineData(0.4)]   // the last frame is longer than the remaining time
    public void An_object_moves_by_its_distance_each_time_it_is_enabled(double frame)
    {
        var scene = World.AddScene("Test");
        var (target, sender) = (new SceneObject("thing", scene.Root), new SceneObject("sender", scene.Root));
        var mover = sender.Add(new LerpObject { Subject = target, DeltaLocalPosition = new(8, 0, 0), Seconds = 1 });
        Frames(1, frame);
        Assert.InRange(target.Transform.LocalPosition.X, 0.1f, 7);
        Frames(10, frame);
        Assert.Equal(new Vector3(8, 0, 0), target.Transform.LocalPosition);
        (mover.Enabled, mover.DestroyAfter) = (false, true);
        // Enabling again starts a new run, which now ends by destroying the moved object and not
        // the one that holds the component.
        mover.Enabled = true;
        Frames(10, frame);
        Assert.False(target.IsAlive());
    }
}
