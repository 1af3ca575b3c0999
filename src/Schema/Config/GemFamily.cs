using System.Collections;

namespace QV.Config;

/// <summary>
/// A group of gem types. Families form a tree; searches cover the family, its descendants, its parent and the parent's
/// other descendants.
/// </summary>
public partial class GemFamily : IConfigSetup, IEnumerable<GemType>
{
    private static readonly AffinityID[] AllAffinities =
        [AffinityID.Fire, AffinityID.Water, AffinityID.Earth, AffinityID.Dark, AffinityID.Light, AffinityID.Health];

    private readonly OrderedDictionary<AffinityID, List<GemType>> _rankedTypes = [];
    private readonly List<GemFamily> _children = [];
    private GemFamily? _parent;
    private Data? _data;

    private GemFamily? DefaultFamily => _data?.DefaultGemFamily;

    /// <summary>The parent family. The family of the current board has none; the id "default" refers to that family.</summary>
    public GemFamily? Parent => DefaultFamily == this ? null : ParentGemFamilyId == "default" && _data is not null ? DefaultFamily : _parent;

    public void Setup(Data data)
    {
        _data = data;
        if (!string.IsNullOrEmpty(ParentGemFamilyId)) data.GemFamilies[ParentGemFamilyId].AddChild(this);
    }

    /// <summary>Adds a type, sorted by rank. Replaces a type with the same id.</summary>
    public void AddGemType(GemType type)
    {
        if (!_rankedTypes.TryGetValue(type.Affinity, out var ranked)) _rankedTypes.Add(type.Affinity, ranked = []);
        ranked.RemoveAll(other => other.GemTypeId == type.GemTypeId);
        var at = ranked.FindIndex(other => other.Rank >= type.Rank);
        ranked.Insert(at < 0 ? ranked.Count : at, type);
    }

    public void AddChild(GemFamily child)
    {
        if (child._parent == this) return;
        for (var above = this; above is not null; above = above._parent)
            if (above == child) throw new InvalidOperationException($"the gem family {child.GemFamilyId} is above itself");
        child._parent?._children.Remove(child);
        child._parent = this;
        _children.Add(child);
    }

    /// <summary>Returns the type with that rank. If there is none, returns one with a higher rank, preferring the shortest required match.</summary>
    /// <param name="include">Only types with this rule; <see cref="MatchType.NoMatch"/> for all types.</param>
    public GemType? MaxRank(AffinityID affinity, int rank, MatchType include = MatchType.NoMatch, GemFamily? dfs = null)
    {
        var best = InnerMaxRank(affinity, rank, include);
        foreach (var family in Around(dfs))
        {
            if (best?.Rank == rank) return best;
            var found = family.MaxRank(affinity, rank, include, this);
            if (found is not null && (best is null || found.Rank == rank || found.Rank > best.Rank)) best = found;
        }
        return best;
    }

    public GemType? AnyRank(AffinityID affinity, int rank, MatchType include = MatchType.NoMatch, GemFamily? dfs = null) =>
        InnerAnyRank(affinity, rank, include) ?? FirstAround(dfs, family => family.AnyRank(affinity, rank, include, this));

    /// <summary>Returns the highest type that a match of that length creates.</summary>
    public GemType? MatchRankLength(AffinityID affinity, int length, int overrideMatchCount, GemFamily? dfs = null) =>
        InnerMatchRankLength(affinity, length, overrideMatchCount)
            ?? FirstAround(dfs, family => family.MatchRankLength(affinity, length, overrideMatchCount, this));

    /// <summary>Returns the highest type whose shape, placed on that tile, covers enough connected gems.</summary>
    public GemType? MatchRankShape(AffinityID affinity, BitField128 map, IGemGrid board, BoardCoord atCoord, GemFamily? dfs = null) =>
        InnerMatchRankShape(affinity, map, board, atCoord) ?? FirstAround(dfs, family => family.MatchRankShape(affinity, map, board, atCoord, this));

    public GemType? MaxStoredValue(AffinityID affinity, double storedValue, GemFamily? dfs = null)
    {
        var best = InnerMaxStoredValue(affinity, storedValue);
        foreach (var family in Around(dfs))
        {
            var found = family.MaxStoredValue(affinity, storedValue, this);
            if (found?.StoredValue >= storedValue) return found;
            if (found is not null && (best is null || found.StoredValue > best.StoredValue)) best = found;
        }
        return best;
    }

    public GemType? GetAffinity(AffinityID affinity) => MaxRank(affinity, 0);

    /// <summary>The length of the shortest match that creates a gem of any type in the tree.</summary>
    public int RequiredMatchCount
    {
        get
        {
            var root = this;
            while (root.Parent is { } parent) root = parent;
            var least = int.MaxValue;
            foreach (var type in root)
                if (type.RequiredMatchCount >= 1) least = Math.Min(least, type.RequiredMatchCount);
            return least;
        }
    }

    /// <summary>Enumerates all types of this family and its descendants.</summary>
    public IEnumerator<GemType> GetEnumerator() =>
        _rankedTypes.Values.SelectMany(types => types).Concat(_children.SelectMany(child => child)).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Returns the children, and the parent if the search started in this family.</summary>
    private IEnumerable<GemFamily> Around(GemFamily? dfs)
    {
        foreach (var child in _children)
            if (child != dfs) yield return child;
        if (dfs is null && Parent is { } parent) yield return parent;
    }

    private GemType? FirstAround(GemFamily? dfs, Func<GemFamily, GemType?> search)
    {
        foreach (var family in Around(dfs))
            if (search(family) is { } found) return found;
        return null;
    }

    private List<GemType> Types(AffinityID affinity) => _rankedTypes.TryGetValue(affinity, out var types) ? types : [];

    private GemType? InnerMaxRank(AffinityID affinity, int rank, MatchType include)
    {
        GemType? best = null;
        var types = Types(affinity);
        for (var i = types.Count - 1; i >= 0 && types[i].Rank >= rank; i--)
            if ((include == MatchType.NoMatch || types[i].HasRule(include)) && (best is null || types[i].RequiredMatchCount <= best.RequiredMatchCount))
                best = types[i];
        return best;
    }

    private GemType? InnerAnyRank(AffinityID affinity, int rank, MatchType include)
    {
        foreach (var one in affinity == AffinityID.Any ? AllAffinities : [affinity])
            if (Types(one) is { Count: > 0 } types)
                return types.Find(type => type.Rank >= rank && (include == MatchType.NoMatch || type.HasRule(include))) ?? types[^1];
        return null;
    }

    private GemType? InnerMatchRankLength(AffinityID affinity, int length, int overrideMatchCount)
    {
        GemType? best = null;
        foreach (var one in affinity == AffinityID.Any ? AllAffinities : [affinity])
        {
            foreach (var type in Types(one))
            {
                if (Math.Max(type.RequiredMatchCount, overrideMatchCount) > length) continue;
                var (rank, required) = (best?.Rank ?? 0, best?.RequiredMatchCount ?? 0);
                if (type.Rank > rank || (type.Rank == rank && type.RequiredMatchCount >= required)) best = type;
            }
        }
        return best;
    }

    private GemType? InnerMatchRankShape(AffinityID affinity, BitField128 map, IGemGrid board, BoardCoord atCoord)
    {
        GemType? best = null;
        foreach (var type in Types(affinity))
        {
            if (type.Rank < 1 || type.RequiredMatchCount < 1 || type.Rank <= best?.Rank) continue;
            var covered = (map & type.CollapseShapeMap.MaskForBoard(board, atCoord)).FloodReject(board.NumCols, atCoord.X, atCoord.Y);
            if (board.GetLengthForShape(covered) >= type.RequiredMatchCount) best = type;
        }
        return best;
    }

    private GemType? InnerMaxStoredValue(AffinityID affinity, double storedValue)
    {
        GemType? best = null;
        foreach (var type in Types(affinity).OrderBy(type => type.StoredValue))
        {
            if (best is not null && type.StoredValue >= storedValue) return type;
            if (best is null || type.StoredValue > best.StoredValue) best = type;
        }
        return best;
    }
}

public partial class Data
{
    /// <summary>The gem family of the current board.</summary>
    public GemFamily? DefaultGemFamily { get; set; }

    /// <summary>Returns the type of newly created gems without a specific type.</summary>
    public GemType? GetDefaultGemType() => DefaultGemFamily?.GetAffinity(AffinityID.Fire);
}
