using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Simulates input. Positions are in pixels, Y up; objects are tapped at their centre.</summary>
public static class InputSimulator
{
    private const double FrameSeconds = 1 / 60d;

    /// <summary>Runs the given number of frames without drawing. A <see cref="ManualTime"/> advances by 1/60 s per frame.</summary>
    public static void Run(this World world, int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            (world.Clock.Source as ManualTime)?.Advance(FrameSeconds);
            world.Step();
            world.EndFrame();
        }
    }

    public static void Press(this World world, Vector2 point) => world.Play(new InputEvent.PointerDown(point));
    public static void MoveTo(this World world, Vector2 point) => world.Play(new InputEvent.PointerMoved(point));
    public static void Release(this World world, Vector2 point) => world.Play(new InputEvent.PointerUp(point));

    public static void Tap(this World world, Vector2 point)
    {
        world.Press(point);
        world.Release(point);
    }

    /// <summary>Taps at the position of the object. An object in front of it gets the tap instead, as for a player.</summary>
    public static void Tap(this World world, SceneObject target) => world.Tap(world.Pointer.PlaceOf(target));

    /// <summary>Presses, moves in even steps, and releases.</summary>
    public static void Drag(this World world, Vector2 from, Vector2 to, int frames = 10)
    {
        world.Press(from);
        for (var i = 1; i <= frames; i++) world.MoveTo(Vector2.Lerp(from, to, (float)i / frames));
        world.Release(to);
    }

    public static void Type(this World world, string text) => world.Play(new InputEvent.TextEntered(text));

    public static void Type(this World world, Key key, bool shift = false, bool control = false)
    {
        world.Pointer.Push(new InputEvent.KeyPressed(key, shift, control));
        world.Play(new InputEvent.KeyReleased(key));
    }

    private static void Play(this World world, InputEvent happened)
    {
        world.Pointer.Push(happened);
        world.Run();
    }
}
