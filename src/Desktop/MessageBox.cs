using QV.Config;
using QV.Server;
using SDL;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>Shows messages in a box of the system, for players without a console. Needs no window and no server.</summary>
internal static class MessageBox
{
    private static readonly Lazy<Func<LocalizedString, string>> Texts = new(static () =>
    {
        using var device = new Device();
        return GameServer.ReadTexts(device.Language);
    });

    /// <summary>Whether nobody can read the error output: on Windows, the published game has no console.</summary>
    public static bool IsNeeded => Console.OpenStandardError() == Stream.Null;

    public static unsafe void Show(string title, string text, bool isError = true) =>
        SDL_ShowSimpleMessageBox(isError ? SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR : SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, text, null);

    /// <summary>Translates into the language of the system.</summary>
    public static string Translate(LocalizedString text)
    {
        try { return Texts.Value(text); }
        // The message matters more than its language.
        catch (Exception) { return $"{text}"; }
    }
}
