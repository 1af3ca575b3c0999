using System.Numerics;
using QV.Config;

namespace QV;

/// <summary>
/// Adjacent tiles of one affinity that match. The group stores tiles, not gems: after the gems
/// have moved, it returns those that are on the tiles now.
/// </summary>
public sealed class MatchGroup : IMatchInfo, IGemMatch
{
    private List<BoardGem>? _gems;
    private List<BoardGem>? _powerGems;
    private BoardGem? _newest;

    public MatchBoard Board { get; private set; }
    public BitField128 Bitmap { get; private set; }

    /// <summary>For a collapse, its shape at the position of the first gem.</summary>
    public BitField128 Bitmap2 { get; internal set; }

    /// <summary>For a collapse, the gem type with that shape.</summary>
    public GemType? TargetRank { get; internal set; }

    /// <summary>The number of the match in its turn.</summary>
    public int Combo { get; internal set; }

    public int Generation { get; internal set; }
    public AffinityID Affinity { get; private set; }
    public double PrimaryMatchValue { get; set; }
    public double SecondaryMatchValue { get; set; }

    public delegate bool GemTest(BoardGem gem);

    public MatchGroup(MatchBoard board, MatchLine line) : this(board, line.AffinityId, line.GetBitmapForBoard(board)) { }

    public MatchGroup(MatchBoard board, AffinityID affinity, BitField128 bitmap) => (Board, Affinity, Bitmap) = (board, affinity, bitmap);

    /// <summary>Reuses a pooled group for another match.</summary>
    public MatchGroup Reset(MatchBoard board, AffinityID affinity, BitField128 bitmap)
    {
        Board = board;
        Affinity = affinity;
        Bitmap = bitmap;
        Bitmap2 = default;
        TargetRank = null;
        (PrimaryMatchValue, SecondaryMatchValue) = (0, 0);
        (_gems, _powerGems, _newest) = (null, null, null);
        return this;
    }

    // --- Tiles

    public int MatchLength => Bitmap.CountBits();
    public Vector3 Center => new(BoardCoord.CentroidFromBitmap(Board, Bitmap), 0);
    public Vector2 Size => BoardCoord.SizeFromBitmap(Board, Bitmap);

    public bool Merge(MatchGroup other) => Merge(other.Bitmap);

    /// <returns>Whether the group has grown.</returns>
    public bool Merge(BitField128 bitmap)
    {
        var union = Bitmap | bitmap;
        if (union == Bitmap) return false;
        (Bitmap, _gems, _powerGems) = (union, null, null);
        return true;
    }

    public bool Intersects(MatchGroup other) => Intersects(other.Affinity, other.Bitmap);
    public bool Intersects(AffinityID affinity, BitField128 bitmap) => Affinity == affinity && Bitmap.Intersects(bitmap);
    public bool ContainsGem(BoardGem gem) => ContainsCoord(gem.Coord);
    public bool ContainsCoord(BoardCoord coord) => Board.IsValidBoardCoord(coord) && Bitmap.TestIndex(Board.GetTileIndex(coord));

    public List<BoardCoord> CoordinatesFromBitmap()
    {
        var coords = new List<BoardCoord>(MatchLength);
        foreach (var index in Bitmap) coords.Add(Board.GetCoord(index));
        return coords;
    }

    public static int SumMatchLengths(IEnumerable<MatchGroup> groups) => groups.Sum(group => group.MatchLength);

    // --- Gems

    public List<BoardGem> Gems => _gems ?? GemsOnTiles();

    public void CacheGems()
    {
        if (_gems is not null) return;
        _gems = GemsOnTiles();
        _powerGems = PowerGemsOf(_gems);
    }

    public List<BoardGem> GetPowerGems() => _powerGems ??= PowerGemsOf(Gems);
    public bool ContainsPowerGems() => FirstGem(gem => gem.IsPowerGem) is not null;
    public BoardGem? GetBoardGem(BoardCoord coord) => Board.GetBoardGem(coord);

    public void GetGems(List<BoardGem> result, GemTest filter) => ForEachGem(gem =>
    {
        if (filter(gem)) result.Add(gem);
        return true;
    });

    public BoardGem? FirstGem(GemTest test) => Gems.Find(gem => test(gem));

    public void ForEachGem(GemTest lambda)
    {
        foreach (var gem in Gems) lambda(gem);
    }

    public int CountGems(GemTest filter) => Gems.Count(gem => filter(gem));

    /// <summary>Returns the gem that was added or moved last, which absorbs the others.</summary>
    public BoardGem? GetNewestTile() => _newest = Newest(Gems);

    private List<BoardGem> GemsOnTiles()
    {
        var gems = new List<BoardGem>(MatchLength);
        foreach (var index in Bitmap)
            if (Board.GetBoardGem(Board.GetCoord(index)) is { } gem) gems.Add(gem);
        return gems;
    }

    private static List<BoardGem> PowerGemsOf(List<BoardGem> gems) => gems.FindAll(gem => gem.IsPowerGem);

    private static BoardGem? Newest(List<BoardGem> gems)
    {
        BoardGem? newest = null;
        foreach (var gem in gems)
            if (newest is null || gem.TimeStamp > newest.TimeStamp) newest = gem;
        return newest;
    }

    // --- Upgrades

    /// <summary>Locks the gems for the match, and marks the newest one if the match upgrades it.</summary>
    public void MarkUpgrades()
    {
        MarkMatched();
        var rules = Board.BoardConfig.Rules;
        if (rules.WillUpgrade(Affinity, MatchLength)) _newest?.MarkForUpgradeTo(rules.GemTypeUpgradeForMatch(this, rankIncrementsLength: false));
    }

    /// <summary>Locks the gems for the match, and sets the gem that absorbs the others, and its new type.</summary>
    public void MarkSpecific(BoardGem gem, GemType? upgrade)
    {
        gem.RefreshTimeStamp();
        MarkMatched();
        _newest?.MarkForUpgradeTo(upgrade);
    }

    private void MarkMatched()
    {
        var gems = Gems;
        foreach (var gem in gems)
        {
            gem.UnmarkUpgrade();
            gem.Matched = true;
        }
        _newest = Newest(gems);
    }

    /// <summary>Sets the path of each gem to the newest one, including both ends. Gems that can't reach it don't move.</summary>
    public void GenerateRoutes(RouteType routeType)
    {
        if (GetNewestTile() is not { } start) return;
        var remaining = Gems.FindAll(gem => gem != start);
        start.Route = [];
        var queue = new Queue<BoardGem>([start]);
        while (queue.TryDequeue(out var gem))
        {
            gem.Route!.Insert(0, gem.Coord);
            for (var i = remaining.Count - 1; i >= 0; i--)
            {
                if (!AreNeighbours(gem.Coord, remaining[i].Coord, routeType)) continue;
                remaining[i].Route = [.. gem.Route];
                queue.Enqueue(remaining[i]);
                remaining.RemoveAt(i);
            }
        }
        foreach (var gem in remaining) gem.Route = [gem.Coord];
    }

    private static bool AreNeighbours(BoardCoord one, BoardCoord other, RouteType routeType) => routeType switch
    {
        RouteType.EightWay => one.IsAdjacent(other),
        RouteType.Manhattan => one.IsNonDiagonalAdjacent(other),
        _ => false,
    };

    // --- As a match

    public MatchType MatchType => ContainsPowerGems() ? MatchType.CriticalStrike : MatchType.Group;
    public AffinityID PrimaryAffinity => Affinity;
    public AffinityID SecondaryAffinity => Affinity;
    public int PrimaryMatchCount => Board.GetLengthForShape(Bitmap);
    public int SecondaryMatchCount => 0;
    MatchGroup IMatchInfo.MatchGroup => this;
    IEnumerable<GemType> IGemMatch.PowerGemTypes => GetPowerGems().Select(gem => gem.GemType);

    public int InfoGetMatchLength() => MatchLength;
    public List<BoardGem> InfoGetGems() => Gems;
    public List<BoardGem> InfoGetSpecialGems() => GetPowerGems();

    public float InfoGetCriticalMultiplier()
    {
        var sum = 0f;
        foreach (var gem in GetPowerGems()) sum += (float)gem.GemType.GemScore;
        return sum > 0 ? sum : 1;
    }

    public int InfoGetSequenceCount() => Combo;
    public int InfoGetGeneration() => Generation;

    public BoardGem? InfoGetUpgradeGem() =>
        FirstGem(gem => gem.WillUpgrade) ?? (Board.BoardConfig.Rules.WillUpgrade(Affinity, MatchLength) ? _newest : null);

    public List<MatchGroup> InfoGetMatchGroups() => [this];
    public Vector3 InfoGetBoardPos() => Center;
    public IReadOnlyCollection<BoardCoord> InfoGetCoordinates() => CoordinatesFromBitmap();
    public BoardGem? InfoGetBoardGem(BoardCoord target) => GetBoardGem(target);

    public override string ToString() => $"<MatchGroup {string.Join(",\n", Gems)}>";
}
