using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Fills texts that translators and the configuration word. A slip of theirs costs one text, not the game: the log tells it
/// once, and the player reads the English text. What code words itself goes to <see cref="Util.Format"/>, which throws.
/// </summary>
public static class WordedText
{
    /// <summary>"Rank {0}" with its values.</summary>
    public static string Format(this LocalizedString text, params ReadOnlySpan<object?> values) => Fill($"{text}", text.Value ?? "", values);

    /// <param name="otherwise">Takes the place of a broken text. If that is broken too, the text shows as it stands.</param>
    public static string Fill(string text, string otherwise, params ReadOnlySpan<object?> values) =>
        TryFill(text, values) ?? TryFill(otherwise, values) ?? text;

    private static string? TryFill(string text, ReadOnlySpan<object?> values)
    {
        try { return Util.Format(text, values); }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            World.Current.Service<Slips>().Tell(text, error);
            return null;
        }
    }

    private sealed class Slips
    {
        private readonly HashSet<string> _told = [];

        public void Tell(string text, Exception error)
        {
            if (_told.Add(text)) World.Current.Log.Error($"\"{text}\" can't be filled: {error.Message}");
        }
    }
}
