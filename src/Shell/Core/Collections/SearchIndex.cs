using Vantorial.Engine;

namespace QV;

/// <summary>Finds objects by any part of their terms. Case and accents are taken as they are.</summary>
/// <param name="defaultChunkLength">The shortest part that is found; below 1, only whole terms are.</param>
public sealed class SearchIndex<T>(int defaultChunkLength) where T : class
{
    private readonly Dictionary<string, List<T>> _entries = [];

    /// <param name="chunkLength">The shortest part for this object; 0 for the index's own.</param>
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

    /// <summary>What matches all words of the query that the index knows.</summary>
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
        // A term that repeats itself would list its object again.
        if (list.Count == 0 || !ReferenceEquals(list[^1], obj)) list.Add(obj);
    }
}
