using Vantorial.Engine;

namespace QV;

/// <summary>The text of a label with named placeholders, such as "{cost:N0} turns". The part after the colon formats the value.</summary>
/// <param name="names">In the order of the values.</param>
public sealed class NamedFormat(Label label, IReadOnlyList<string> names)
{
    private readonly string _format = Number(label.Text, [.. names]);

    /// <summary>Replaces names by their place in the list, as formatting needs it: "{score:N0}" becomes "{0:N0}".</summary>
    public static string Number(string text, params ReadOnlySpan<string> names)
    {
        for (var i = 0; i < names.Length; i++)
            foreach (var end in "}:,") text = text.Replace($"{{{names[i]}{end}", $"{{{i}{end}", StringComparison.Ordinal);
        return text;
    }

    /// <summary>If the format is invalid, the label keeps its text.</summary>
    /// <param name="owner">For the log.</param>
    public void Fill(string owner, Func<object?[]> values)
    {
        try { label.Text = Util.Format(_format, new ReadOnlySpan<object?>(values())); }
        catch (Exception error)
        {
            label.World.Log.Error($"{owner} error with format '{_format}'");
            label.World.Log.Error(error.ToString());
        }
    }
}
