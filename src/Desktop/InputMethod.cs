using System.Numerics;
using SDL;
using SkiaSharp;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>Turns text input on while a component has the keyboard focus, and positions the input method's window at the text field.</summary>
internal sealed unsafe class InputMethod(SDL_Window* window, World world)
{
    private SDL_Rect _area;

    public void Follow(SKRectI view)
    {
        var isWanted = world.Keyboard.Focused is not null;
        if (isWanted != SDL_TextInputActive(window))
        {
            if (isWanted) SDL_StartTextInput(window);
            else SDL_StopTextInput(window);
        }
        if (world.Keyboard.Focused is not Component { Object.Transform: LayoutRect field }) return;

        var density = SDL_GetWindowPixelDensity(window);
        var upperLeft = ToWindow(new(field.Box.Left, field.Box.Top));
        var lowerRight = ToWindow(new(field.Box.Right, field.Box.Bottom));
        var area = new SDL_Rect
        {
            x = (int)upperLeft.X,
            y = (int)upperLeft.Y,
            w = (int)(lowerRight.X - upperLeft.X),
            h = (int)(lowerRight.Y - upperLeft.Y),
        };
        if (area.Equals(_area)) return;
        _area = area;
        SDL_SetTextInputArea(window, &area, 0);

        Vector2 ToWindow(Vector2 place)
        {
            var position = world.Renderer.ToScreen(field, place) / world.Screen.Sharpness;
            return new Vector2(view.Left + position.X, view.Bottom - position.Y) / density;
        }
    }
}
