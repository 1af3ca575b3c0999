using System.Diagnostics;
using SDL;
using QV;
using SkiaSharp;
using Vantorial.Desktop;
using static SDL.SDL3;

namespace Vantorial.Bench;

/// <summary>
/// Ten seconds of a battle at a time, painted as in the game, but in a window that needs no display: five heroes with many
/// moves against three enemies. Goals: 60 frames a second without a graphics processor, no frame over 25 ms, and less than
/// 1.5 s from the tap on the button to the board.
/// </summary>
public unsafe class BattleWindow
{
    private const int Rounds = 8, Frames = 600, FramesBetweenMoves = 16;
    private const int Width = 640, Height = 1384;

    private readonly BattleFrames _battle = new() { EnemyLevel = 90 };
    private readonly List<double> _frames = [];
    private SDL_Window* _window;
    private GlTarget _target = null!;

    /// <summary>Call it on the main thread, whose memory the graphics driver uses in the game.</summary>
    public static void Run()
    {
        var window = new BattleWindow();
        window.Open();
        for (var round = 0; round < Rounds; round++) window.PlayTenSeconds();
        window.Close();
    }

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
        var opening = PlayUntil(static () => BattleFrames.Screen is { Battle.Running: true, TransitionCover.Object.Active: false });
        Console.WriteLine($"the curtain has opened {opening:0.00} s after the tap");
        while (BattleFrames.Screen!.Battle.ActiveStateName != "GamerWaitForFirstMatch") DrawFrame();
    }

    private void PlayTenSeconds()
    {
        using var entered = _battle.World.Enter();
        _frames.Clear();
        var longestChain = 0;
        for (var frame = 0; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            if (frame % FramesBetweenMoves == 0) BattleFrames.MakeMove();
            DrawFrame();
            longestChain = Math.Max(longestChain, BattleFrames.Screen!.Battle.Battle.TurnMatchComboCount);
            _frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        _frames.Sort();
        Console.WriteLine($"{_target.Graphics}: half of the frames under {_frames[Frames / 2]:0.0} ms, 99 of 100 under {_frames[Frames * 99 / 100]:0.0} ms, longest {_frames[^1]:0.0} ms; up to {longestChain} matches in a turn");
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
