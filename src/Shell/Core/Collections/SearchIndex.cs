using Vantorial.Engine;

namespace QV;

/// <summary>Finds objects by substrings of their terms. The search is case- and accent-sensitive.</summary>
/// <param name="defaultChunkLength">The minimum length of a substring; below 1, only whole terms match.</param>
public sealed class SearchIndex<T>(int defaultChunkLength) where T : class
{
    private readonly Dictionary<string, List<T>> _entries = [];

    /// <param name="chunkLength">The minimum substring length for this object; 0 for the default.</param>
    public void AddObject(T? obj, IEnumerable<string> terms, int chunkLength = 0)
    {
        if (obj is null)
        {
            World.Current.Log.Error("Cannot add a null object to search index");
            return;
        }
        if (chunkLength == 0) chunkLength = defaultChunkLength;
        foreach (var term in terms)
            for (var length = chunkLength < 1 ? term.Length : chunkLength; length <= term.Length; length++)
                for (var start = 0; start <= term.Length - length; start++)
                    Add(term.Substring(start, length), obj);
    }

    /// <summary>
    /// Returns the objects that match all words of the query. Words that the index doesn't contain are ignored.
    /// </summary>
    public HashSet<T> Search(string search)
    {
        HashSet<T>? found = null;
        foreach (var word in search.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!_entries.TryGetValue(word, out var matching)) continue;
            if (found is null) found = [.. matching];
            else found.IntersectWith(matching);
        }
        return found ?? [];
    }

    private void Add(string part, T obj)
    {
        if (!_entries.TryGetValue(part, out var list)) _entries.Add(part, list = []);
        // Avoids duplicates for terms that contain the same substring twice.
        if (list.Count == 0 || !ReferenceEquals(list[^1], obj)) list.Add(obj);
    }
}
