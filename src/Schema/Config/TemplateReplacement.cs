using System.Collections;
using QV.Wire;

namespace QV.Config;

public partial class TemplateReplacement
{
    /// <summary>The text, or a list in the form "&lt;one,two&gt;".</summary>
    public string GetReplacement() => IsSetListReplacement ? $"<{string.Join(',', ListReplacement ?? [])}>" : Replacement;

    public bool HasFormatValues() => IsSetFormatStringValues;

    /// <summary>
    /// What stands for {0}, {1} and so on: members of other records, named by table, key and member. One that leads nowhere
    /// shows its key, so that the others keep their places.
    /// </summary>
    public List<string> GetFormatValues(Data data) => [.. (FormatStringValues ?? []).Select(path => Find(data, path) ?? path.ElementAtOrDefault(1) ?? "")];

    private static string? Find(Data data, List<string> path) =>
        path is [var table, var key, var member, ..] && data.TryGet(table, out var found) && found is IDictionary records && records.Contains(key)
        && records[key] is Record record && record.TryGet(member, out var value) ? value?.ToString() : null;
}
