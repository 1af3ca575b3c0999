using System.Numerics;
using SkiaSharp;
using Vantorial.Engine;

namespace Vantorial.Desktop.Tests;

/// <summary>Tests the command line for running single scenes without a window.</summary>
[Collection("Console")]
public sealed class HeadlessRunTests : IDisposable
{
    private readonly string _picture = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():n}.png");

    public void Dispose() => File.Delete(_picture);

    private static Options Read(string arguments)
    {
        Assert.True(Options.TryParse(arguments.Split(' '), out var options, out var message), message);
        return options;
    }

    /// <summary>Runs the program and returns its exit code and error output.</summary>
    private static (int Code, string Errors) Start(string arguments)
    {
        var console = Console.Error;
        var errors = new StringWriter();
        Console.SetError(errors);
        try { return ((int)typeof(Options).Assembly.EntryPoint!.Invoke(null, [arguments.Split(' ')])!, errors.ToString()); }
        finally { Console.SetError(console); }
    }

    private sealed class Observer(Action<World> observe) : Component, IUpdate
    {
        public void Update() => observe(World);
    }

    private static Action<World> In(Action<World> observe) => _ => new SceneObject("witness").Add(new Observer(observe));

    [Fact]
    public void Output_to_a_full_disk_does_not_disturb_the_game()
    {
        var console = Console.Out;
        Console.SetOut(new StreamWriter(new FullDisk()) { AutoFlush = true });
        try
        {
            using var host = new GameHost(new ManualTime(), Read("--scene Touch"));
            host.World.Log.Info("a lantern is lit");
            Assert.False(host.HasFailed);
        }
        finally { Console.SetOut(console); }
    }

    private sealed class FullDisk : MemoryStream
    {
        public override void Write(byte[] buffer, int offset, int count) => throw new IOException("no space left on device");
        public override void Write(ReadOnlySpan<byte> buffer) => throw new IOException("no space left on device");
    }

    [Fact]
    public void A_screenshot_has_the_requested_size()
    {
        Assert.Equal((0, ""), Start($"--scene Touch --size 160x346 --frames 2 --picture {_picture}"));
        using var picture = SKBitmap.Decode(_picture);
        Assert.Equal((160, 346), (picture.Width, picture.Height));
        Assert.True(picture.Pixels.Distinct().Count() > 100);
    }

    [Fact]
    public void All_scenes_can_be_loaded_before_the_configuration()
    {
        using var host = new GameHost(new ManualTime(), Read("--scene Touch"));
        using var entered = host.World.Enter();
        foreach (var scene in host.World.Service<SceneFiles>().Names("scenes"))
        {
            host.World.Load(scene);
            Assert.False(host.HasFailed, scene);
        }
    }

    [Fact]
    public void Asking_for_help_is_no_error() => Assert.Equal((0, ""), Start("--help"));

    [Theory]
    [InlineData("--scene Tuch --frames 1", 1, "there is no scene Tuch; did you mean Touch?")]
    [InlineData("--picture /nowhere/at/all.png --frames 1", 1, "all.png")]
    [InlineData("--scene", 2, "--scene")]
    [InlineData("--tap 160@30", 2, "\"160\" is not a place; write it like 160,346")]
    [InlineData("--tap 160,300", 2, "the frame is missing")]
    [InlineData("--drag 1,2@3", 2, "write it like")]
    [InlineData("--size 640", 2, "write it like 640x1384")]
    [InlineData("--frames 0", 2, "not a whole number above 0")]
    [InlineData("--speed 2", 2, "there is no such option")]
    public void Invalid_options_print_a_message_and_return_an_error_code(string arguments, int code, string message)
    {
        var (ended, errors) = Start(arguments);
        Assert.Equal(code, ended);
        Assert.Contains(message, errors);
    }

    [Fact]
    public void A_scene_fails_if_it_throws_or_logs_an_error()
    {
        var options = Read("--scene Touch --frames 3");
        Assert.Equal(0, new HeadlessRun(options, In(static _ => { })).Run());
        Assert.Equal(1, new HeadlessRun(options, In(static _ => throw new InvalidOperationException("out of glue"))).Run());
        Assert.Equal(1, new HeadlessRun(options, In(static world => world.Log.Error("out of glue"))).Run());
    }

    /// <summary>On a busy machine, many frames may have to wait.</summary>
    [Fact]
    public void Every_frame_waits_for_its_own_background_work()
    {
        var ended = 0;
        var run = new HeadlessRun(Read("--scene Touch --frames 8"), In(world => world.Service<Workers>().Run(() =>
        {
            Thread.Sleep(500);
            Interlocked.Increment(ref ended);
        })))
        { WaitLimit = TimeSpan.FromSeconds(3) };
        Assert.Equal((0, 8), (run.Run(), ended));
    }

    [Fact]
    public void Background_work_that_never_ends_is_an_error()
    {
        using var end = new ManualResetEventSlim();
        var run = new HeadlessRun(Read("--scene Touch --frames 3"), In(world => world.Service<Workers>().Run(() => end.Wait())))
        {
            WaitLimit = TimeSpan.FromMilliseconds(100),
        };
        Assert.Equal(1, run.Run());
        end.Set();
    }

    /// <summary>This page asks the server for bosses first.</summary>
    [Fact]
    public void A_picture_of_the_usual_length_shows_a_page_that_takes_long()
    {
        var isShown = false;
        var run = new HeadlessRun(Read($"--scene RaidBossList --size 160x346 --picture {_picture}"), In(world =>
            isShown = QV.SceneManager.Instance is { ProcessingPendingSceneRecords: false, SceneController.SceneModel: QV.RaidBossListModel }));
        Assert.Equal(0, run.Run());
        Assert.True(isShown);
    }

    [Fact]
    public void Taps_and_drags_happen_at_the_given_frames_and_positions()
    {
        var seen = new List<(long, Vector2, TouchPhase)>();
        var options = Read("--scene Touch --size 640x1384 --tap 10,20@2 --drag 0,100-40,100@6+2");
        new HeadlessRun(options, In(world => seen.AddRange(world.Pointer.Touches.Select(touch => (world.Clock.Frame, touch.Position, touch.Phase))))).Run();
        Assert.Equal(
        [
            (2, new(20, 1344), TouchPhase.Began), (3, new(20, 1344), TouchPhase.Ended),
            (6, new(0, 1184), TouchPhase.Began), (7, new(40, 1184), TouchPhase.Moved), (8, new(80, 1184), TouchPhase.Ended),
        ], seen);
    }
}
