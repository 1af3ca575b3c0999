using System.Diagnostics;
using System.Globalization;
using QV;
using SDL;
using SkiaSharp;
using Vantorial.Desktop;
using static SDL.SDL3;

namespace Vantorial.Bench;

/// <summary>
/// Ten seconds of a battle at a time, painted as in the game, but in a window that needs no display: five heroes with many
/// moves against three enemies. Goals: 60 frames a second without a graphics processor, no frame over 25 ms, and less than
/// 1.5 s from the tap on the button to the board. The same battle is played several times, each time in a new process.
/// Of each frame, the median counts, since other programs delay a few frames of every run.
/// </summary>
public unsafe class BattleWindow
{
    /// <summary>The argument of the processes that play the battle.</summary>
    public const string PlayOnce = "battle-once";

    private const int Runs = 5, Rounds = 8, Frames = 600, FramesBetweenMoves = 16;
    private const int Width = 640, Height = 1384;

    private readonly BattleFrames _battle = new() { EnemyLevel = 90 };

    /// <summary>The seconds until the curtain has opened, then the milliseconds of each frame.</summary>
    private readonly List<double> _times = [];
    private SDL_Window* _window;
    private GlTarget _target = null!;

    /// <summary>Plays the battle several times and prints the medians.</summary>
    public static void Run()
    {
        var runs = new List<double[]>();
        while (runs.Count < Runs)
        {
            Console.WriteLine($"battle {runs.Count + 1} of {Runs}, which takes a minute or more");
            runs.Add(PlayInProcess());
        }
        Console.WriteLine($"the curtain has opened {Median(runs, 0):0.00} s after the tap");
        for (var round = 0; round < Rounds; round++)
        {
            var frames = Enumerable.Range(1 + round * Frames, Frames).Select(i => Median(runs, i)).Order().ToList();
            Console.WriteLine(
                $"half of the frames under {frames[Frames / 2]:0.0} ms, 99 of 100 under {frames[Frames * 99 / 100]:0.0} ms, longest {frames[^1]:0.0} ms");
        }
    }

    /// <summary>Plays the battle and prints its times. Call it on the main thread, whose memory the graphics driver uses in the game.</summary>
    public static void Play()
    {
        var window = new BattleWindow();
        window.Open();
        for (var frame = 0; frame < Rounds * Frames; frame++) window.PlayFrame(isMove: frame % FramesBetweenMoves == 0);
        window.Close();
        Console.WriteLine(string.Join(' ', window._times.Select(time => time.ToString(CultureInfo.InvariantCulture))));
    }

    private static double[] PlayInProcess()
    {
        using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [PlayOnce]) { RedirectStandardOutput = true })!;
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException($"the battle ended with code {process.ExitCode}: {output}");
        return [.. output.Split().Where(word => word != "").Select(word => double.Parse(word, CultureInfo.InvariantCulture))];
    }

    private static double Median(List<double[]> runs, int index) => runs.Select(run => run[index]).Order().ElementAt(Runs / 2);

    private void Open()
    {
        SoftwareRendering.Configure();
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        _window = SDL_CreateWindow("", Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (!GlTarget.TryCreate(_window, out var target)) throw new PlatformException($"OpenGL is missing: {SDL_GetError()}");
        _target = target;
        _battle.Prepare = () => (_battle.World.Renderer.Gpu, _battle.World.Renderer.NeverWaits) = (_target.Gpu, true);
        _battle.OpenHome();
        Precompiler.Run();
        using var entered = _battle.World.Enter();
        while (_battle.World.Renderer.IsWarmingUp) DrawFrame();
        SceneManager.Instance.PushScene(_battle.MakeBattle());
        _times.Add(PlayUntil(static () => BattleFrames.Screen is { Battle.Running: true, TransitionCover.Object.Active: false }));
        while (BattleFrames.Screen!.Battle.ActiveStateName != "GamerWaitForFirstMatch") DrawFrame();
    }

    private void PlayFrame(bool isMove)
    {
        using var entered = _battle.World.Enter();
        var start = Stopwatch.GetTimestamp();
        if (isMove) BattleFrames.MakeMove();
        DrawFrame();
        _times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    /// <summary>Draws 60 frames a second, as on a display.</summary>
    /// <returns>The seconds until the condition holds.</returns>
    private double PlayUntil(Func<bool> condition)
    {
        var start = Stopwatch.GetTimestamp();
        for (var last = 1 / 60d; !condition();)
        {
            var frame = Stopwatch.GetTimestamp();
            DrawFrame(last);
            while ((last = Stopwatch.GetElapsedTime(frame).TotalSeconds) < 1 / 60d) Thread.Sleep(1);
        }
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private void DrawFrame(double seconds = 1 / 60d)
    {
        _battle.Step(seconds);
        var canvas = _target.Begin(1);
        canvas.Clear(SKColors.Black);
        _battle.Draw(canvas);
        _target.End();
        // Without a display nothing waits for the frame, so it would be counted in a later one.
        _target.Gpu!.Flush(submit: true, synchronous: true);
    }

    private void Close()
    {
        _battle.Close();
        _target.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}
