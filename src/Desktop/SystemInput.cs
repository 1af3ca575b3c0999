using System.Numerics;
using SDL;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>Translates what each system reports of keys and wheels.</summary>
internal static class SystemInput
{
    /// <summary>
    /// Windows reports AltGr, which types letters, as Ctrl and Alt. So Ctrl doesn't count together with Alt. On macOS, Cmd and the arrow keys do what
    /// Home and End do elsewhere. MacBooks lack these keys.
    /// </summary>
    public static InputEvent.KeyPressed PressOf(in SDL_KeyboardEvent key)
    {
        var control = (key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 && (key.mod & SDL_Keymod.SDL_KMOD_ALT) == 0;
        var shift = (key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        var pressed = KeyOf(key.key);
        if ((key.mod & SDL_Keymod.SDL_KMOD_GUI) == 0) return new(pressed, shift, control);
        return pressed switch
        {
            Key.Left => new(Key.Home, shift, Control: false),
            Key.Right => new(Key.End, shift, Control: false),
            Key.Up => new(Key.Home, shift, Control: true),
            Key.Down => new(Key.End, shift, Control: true),
            _ => new(pressed, shift, control),
        };
    }

    /// <summary>F11, or Alt+Enter.</summary>
    public static bool IsFullscreenKey(in SDL_KeyboardEvent key) =>
        key.key == SDL_Keycode.SDLK_F11 || (key.key == SDL_Keycode.SDLK_RETURN && (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    public static Key KeyOf(SDL_Keycode key) => key switch
    {
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_A => Key.A,
        SDL_Keycode.SDLK_C => Key.C,
        SDL_Keycode.SDLK_V => Key.V,
        SDL_Keycode.SDLK_X => Key.X,
        _ => Key.Other,
    };

    /// <summary>
    /// On macOS, a notch of the wheel scrolls by 40 points, but SDL makes one of 10 points on a trackpad: lists would run ahead of the fingers. Only a
    /// trackpad sends whole points; a wheel sends odd fractions of a notch. Whole notches can come from both, and count as those of the last device.
    /// </summary>
    public static Vector2 NotchesOnMac(Vector2 sent, ref bool isTrackpad)
    {
        if (Vector2.Round(sent) != sent) isTrackpad = Vector2.Round(sent * 10) / 10 == sent;
        return isTrackpad ? sent / 4 : sent;
    }
}
