namespace Vantorial.Engine;

/// <summary>Suggests the most similar name for error messages.</summary>
public static class Guess
{
    private const int MaxEdits = 3;

    /// <returns>"; did you mean X?", or an empty string if no name is similar.</returns>
    public static string For(string written, IEnumerable<string> names)
    {
        var best = names
            .Select(name =>
                (Name: name, Edits: IsMostOf(name, written) || IsMostOf(written, name) ? 1 : Distance(written.ToLowerInvariant(), name.ToLowerInvariant())))
            .OrderBy(candidate => candidate.Edits)
            .FirstOrDefault();
        return best.Name is null || best.Edits > Math.Min(MaxEdits, written.Length / 2) ? "" : $"; did you mean {best.Name}?";
    }

    /// <summary>True for "spacing" and "itemSpacing", false for "at" and "playsAtStart".</summary>
    private static bool IsMostOf(string part, string whole) => part.Length * 3 >= whole.Length && whole.Contains(part, StringComparison.OrdinalIgnoreCase);

    /// <summary>The Levenshtein distance.</summary>
    private static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var cost = Math.Min(Math.Min(row[j], row[j - 1]) + 1, diagonal + (a[i - 1] == b[j - 1] ? 0 : 1));
                diagonal = row[j];
                row[j] = cost;
            }
        }
        return row[^1];
    }
}
