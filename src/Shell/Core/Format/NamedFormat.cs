using Vantorial.Engine;

namespace QV;

/// <summary>The text of a label with named placeholders, such as "{cost:N0} turns". The part after the colon formats the value.</summary>
/// <param name="names">In the order of the values.</param>
public sealed class NamedFormat(Label label, IReadOnlyList<string> names)
{
    private readonly string _format =
        names.Index().Aggregate(label.Text, static (text, name) => text.Replace($"{{{name.Item}", $"{{{name.Index}", StringComparison.Ordinal));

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
