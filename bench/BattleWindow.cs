using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using SDL;
using SkiaSharp;
using Vantorial.Desktop;
using static SDL.SDL3;

namespace Vantorial.Bench;

/// <summary>
/// Ten seconds of a battle at a time, painted as in the game, but in a window that needs no display: five heroes with many
/// moves against three enemies. Goals: 60 frames a second without a graphics processor, and no frame over 25 ms.
/// </summary>
public unsafe class BattleWindow
{
    private const int Frames = 600, FramesBetweenMoves = 40;
    private const int Width = 640, Height = 1384;

    private readonly BattleFrames _battle = new() { EnemyLevel = 90 };
    private readonly List<double> _frames = [];
    private SDL_Window* _window;
    private GlTarget _target = null!;

    [GlobalSetup]
    public void Open()
    {
        DriverMemory.Keep();
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        _window = SDL_CreateWindow("", Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (!GlTarget.TryCreate(_window, out var target)) throw new PlatformException($"OpenGL is missing: {SDL_GetError()}");
        _target = target;
        _battle.Prepare = () => (_battle.World.Renderer.Gpu, _battle.World.Renderer.NeverWaits) = (_target.Gpu, true);
        _battle.Open();
        Precompiler.Run();
        using var entered = _battle.World.Enter();
        while (_battle.World.Renderer.IsWarmingUp) DrawFrame();
    }

    [Benchmark]
    public void TenSeconds()
    {
        using var entered = _battle.World.Enter();
        _frames.Clear();
        for (var frame = 0; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            if (frame % FramesBetweenMoves == 0) BattleFrames.MakeMove();
            DrawFrame();
            _frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        _frames.Sort();
        Console.WriteLine($"// {_target.Graphics}: half of the frames under {_frames[Frames / 2]:0.0} ms, 99 of 100 under {_frames[Frames * 99 / 100]:0.0} ms, longest {_frames[^1]:0.0} ms; {BattleFrames.Screen?.Battle.ActiveStateName}");
    }

    private void DrawFrame()
    {
        _battle.Step();
        var canvas = _target.Begin(1);
        canvas.Clear(SKColors.Black);
        _battle.Draw(canvas);
        _target.End();
        // Without a display nothing waits for the frame, so it would be counted in a later one.
        _target.Gpu!.Flush(submit: true, synchronous: true);
    }

    [GlobalCleanup]
    public void Close()
    {
        _battle.Close();
        _target.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}
