using System.Numerics;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>Simulates the taps, drags and typed texts from the command line.</summary>
internal sealed class Gestures(World world, IReadOnlyList<Options.Gesture> gestures)
{
    public void Play(int frame)
    {
        foreach (var gesture in gestures)
        {
            var passed = frame - gesture.Frame;
            if (passed < 0 || passed > gesture.Frames) continue;
            if (gesture.Text is { } text)
            {
                if (passed == 0) world.Pointer.Push(new InputEvent.TextEntered(text));
                continue;
            }
            var position = ToPixels(Vector2.Lerp(gesture.From, gesture.To, passed / (float)gesture.Frames));
            world.Pointer.Push(passed == 0 ? new InputEvent.PointerDown(position) : new InputEvent.PointerMoved(position));
            if (passed == gesture.Frames) world.Pointer.Push(new InputEvent.PointerUp(position));
        }
    }

    private Vector2 ToPixels(Vector2 place) => new(place.X * world.Screen.Scale, world.Screen.Height - place.Y * world.Screen.Scale);
}
