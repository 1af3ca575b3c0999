using System.Collections;
using QV.Wire;

namespace QV.Config;

public partial class TemplateReplacement
{
    /// <summary>Returns the text, or a list in the format "&lt;one,two&gt;".</summary>
    public string GetReplacement() => IsSetListReplacement ? $"<{string.Join(',', ListReplacement ?? [])}>" : Replacement;

    public bool HasFormatValues() => IsSetFormatStringValues;

    /// <summary>
    /// Returns the values for {0}, {1} and so on. Each is a member of another record, given by table, key and member.
    /// Invalid references return their key, so that the other placeholders stay in order.
    /// </summary>
    public List<string> GetFormatValues(Data data) => [.. (FormatStringValues ?? []).Select(path => Find(data, path) ?? path.ElementAtOrDefault(1) ?? "")];

    private static string? Find(Data data, List<string> path) =>
        path is [var table, var key, var member, ..] && data.TryGet(table, out var found) && found is IDictionary records && records.Contains(key)
        && records[key] is Record record && record.TryGet(member, out var value) ? value?.ToString() : null;
}
