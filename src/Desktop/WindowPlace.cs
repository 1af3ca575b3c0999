using System.Globalization;
using SDL;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>Saves and restores the position and size of the window, in display points.</summary>
internal static unsafe class WindowPlace
{
    private const string Key = "WINDOW_PLACE";

    /// <summary>Ignores a place that is on no display any more.</summary>
    public static void Restore(SDL_Window* window, StoredSettings settings)
    {
        var numbers = new List<int>();
        foreach (var text in settings.GetText(Key).Split(' '))
            if (int.TryParse(text, CultureInfo.InvariantCulture, out var number)) numbers.Add(number);
        if (numbers is not [var x, var y, > 0 and var width, > 0 and var height]) return;
        var middle = new SDL_Point { x = x + width / 2, y = y + height / 2 };
        SDL_Rect bounds;
        if (!SDL_GetDisplayBounds(SDL_GetDisplayForPoint(&middle), &bounds) || !SDL_PointInRect(&middle, &bounds)) return;
        SDL_SetWindowSize(window, width, height);
        SDL_SetWindowPosition(window, x, y);
    }

    /// <summary>A maximised or full-screen window keeps the size that it had before.</summary>
    public static void Store(SDL_Window* window, StoredSettings settings)
    {
        const SDL_WindowFlags temporary = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        if ((SDL_GetWindowFlags(window) & temporary) != 0) return;
        int x, y, width, height;
        if (SDL_GetWindowPosition(window, &x, &y) && SDL_GetWindowSize(window, &width, &height))
            settings.Set(Key, string.Create(CultureInfo.InvariantCulture, $"{x} {y} {width} {height}"));
    }
}
