using QV.Config;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Formats texts that come from translations or the configuration. An invalid template is logged once, and the
/// English text is shown instead. Templates in code use <see cref="Util.Format"/>, which throws.
/// </summary>
public static class WordedText
{
    /// <summary>Replaces the items of a text such as "Rank {0}".</summary>
    public static string Format(this LocalizedString text, params ReadOnlySpan<object?> values) => Fill($"{text}", text.Value ?? "", values);

    /// <param name="otherwise">Used if the text is invalid. If it is invalid too, the text is shown
    /// unformatted.</param>
    public static string Fill(string text, string otherwise, params ReadOnlySpan<object?> values) =>
        TryFill(text, values) ?? TryFill(otherwise, values) ?? text;

    private static string? TryFill(string text, ReadOnlySpan<object?> values)
    {
        try { return Util.Format(text, values); }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            World.Current.Service<ReportedErrors>().Report(text, error);
            return null;
        }
    }

    private sealed class ReportedErrors
    {
        private readonly HashSet<string> _texts = [];

        public void Report(string text, Exception error)
        {
            if (_texts.Add(text)) World.Current.Log.Error($"\"{text}\" can't be filled: {error.Message}");
        }
    }
}
