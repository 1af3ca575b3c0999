using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

internal sealed class SystemClipboard : Clipboard
{
    public override string Text
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }
}
