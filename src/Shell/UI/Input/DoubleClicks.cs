using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Detects slow double clicks whose first half has opened or closed a screen. The second half would press whatever is there now, such as a
/// button that pays.
/// </summary>
internal sealed class DoubleClicks
{
    /// <summary>Slightly more than the usual limit of operating systems.</summary>
    private const double MaxSeconds = 0.6;

    /// <summary>In units of a page that is 320 wide.</summary>
    private const float MaxDistance = 16;

    /// <summary>The kind of screen that got the last click. Notices that follow each other can be closed as quickly as they open.</summary>
    private string? _screen;

    private Vector2 _place;
    private double _time = double.NegativeInfinity;

    /// <summary>Returns whether the click was meant for the previous screen. Otherwise, the next click is compared with this one.</summary>
    /// <param name="screen">The kind of screen that got the click. The surfaces beside modals and popups count as screens of their own.</param>
    /// <param name="place">In pixels.</param>
    public bool IsForPreviousScreen(string screen, Vector2 place)
    {
        var world = World.Current;
        var isSecond = world.Clock.RealTime - _time < MaxSeconds && Vector2.Distance(place, _place) < MaxDistance * world.Screen.Scale;
        if (isSecond && screen != _screen) return true;
        (_screen, _place, _time) = (screen, place, world.Clock.RealTime);
        return false;
    }
}
