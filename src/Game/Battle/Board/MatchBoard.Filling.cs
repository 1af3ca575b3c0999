namespace QV;

/// <summary>Drops gems and adds new ones. Each movement is returned as a segment from the gem's start to its destination.</summary>
public sealed partial class MatchBoard
{
    /// <summary>The number of attempts after which a fill accepts its remaining matches.</summary>
    private const int MostFillPasses = 40;

    private static readonly IReadOnlySet<BoardCoord> EmptyCoords = new HashSet<BoardCoord>();

    public List<BoardCoord> GetEmptyCoords()
    {
        var empty = new List<BoardCoord>();
        foreach (var coord in Coords())
        {
            if (GetBoardGem(coord) is { Destroyed: false }) continue;
            BoardGems[coord.X, coord.Y] = null;
            empty.Add(coord);
        }
        return empty;
    }

    /// <summary>Fills all holes. New gems that make more matches than allowed change their colour.</summary>
    /// <param name="inject">Gems that come before new ones.</param>
    public List<LineSegment<BoardCoord>> FillBoard(TileDistribution distribution, int allowance, IReadOnlyList<BoardGem>? inject = null)
    {
        var empty = GetEmptyCoords();
        if (empty.Count == 0) return [];
        empty.Shuffle(BoardConfig.Random);
        var gems = new Queue<BoardGem>();
        foreach (var gem in inject ?? [])
        {
            gem.Redrop();
            gems.Enqueue(gem);
        }
        if (empty.Count > gems.Count)
            foreach (var affinity in distribution.NextNAffinities(empty.Count - gems.Count)) gems.Enqueue(CreateBoardGem(affinity));

        var fresh = new HashSet<BoardCoord>(empty);
        foreach (var coord in empty) PlaceBoardGem(gems.Dequeue(), coord);
        AvoidMatches(distribution, allowance, fresh);
        return [.. empty.Select(FromAbove)];
    }

    private void AvoidMatches(TileDistribution distribution, int allowance, HashSet<BoardCoord> fresh)
    {
        // Refills allow all matches, so skip the check.
        if (allowance == int.MaxValue) return;
        var matcher = new BoardMatcher(this);
        for (var pass = 0; pass < MostFillPasses; pass++)
        {
            var matchCount = matcher.PerformMatch(0, markUpgrades: false);
            if (matchCount > allowance)
            {
                foreach (var match in matcher.GetMatches(0, RouteType.None, null))
                {
                    if (match.InfoGetGems().Find(gem => fresh.Contains(gem.Coord)) is { } gem)
                        gem.SetAffinity(distribution.NextHigherProbableAffinity(gem.Affinity));
                    else matchCount--;
                }
            }
            matcher.Reset(clearComboCount: false);
            if (matchCount <= allowance) return;
        }
    }

    /// <summary>Fills the holes with copies of another board's gems, except for those that the caller keeps open.</summary>
    public List<LineSegment<BoardCoord>> FillFromBoard(MatchBoard other, IReadOnlySet<BoardCoord>? gaps = null)
    {
        var falls = new List<LineSegment<BoardCoord>>();
        foreach (var coord in GetEmptyCoords())
        {
            if (gaps?.Contains(coord) == true) continue;
            var gem = other.GetBoardGem(coord)!.Clone();
            gem.Redrop();
            gem.Coord = BoardCoord.NullBoardCoord;
            PlaceBoardGem(gem, coord);
            falls.Add(FromAbove(coord));
        }
        return falls;
    }

    /// <summary>Fills the new board, without matches if possible.</summary>
    public void FillInitialBoard(IReadOnlyList<BoardGem>? extra = null)
    {
        var scratch = new MatchBoard(BoardConfig);
        scratch.FillBoard(BoardConfig.TileDistributionInitial, 0, extra);
        FillFromBoard(scratch);
    }

    public List<LineSegment<BoardCoord>> FillBoardWithMatchAllowance(IReadOnlySet<BoardCoord>? gaps, int allowance)
    {
        var scratch = Clone();
        scratch.FillBoard(BoardConfig.TileDistributionGeneral, allowance);
        return FillFromBoard(scratch, gaps);
    }

    public List<LineSegment<BoardCoord>> GetInitialDrops() =>
        [.. Coords().Select(coord => new LineSegment<BoardCoord>(new(coord.X, 2 * NumRows + coord.Y), coord))];

    /// <summary>Drops gems into holes. Skips tiles that the caller keeps open, with their gems.</summary>
    public List<LineSegment<BoardCoord>> DropTiles(IReadOnlySet<BoardCoord>? gaps = null)
    {
        gaps ??= EmptyCoords;
        var falls = new List<LineSegment<BoardCoord>>();
        for (var x = 0; x < NumCols; x++)
        {
            var landing = -1;
            for (var y = 0; y < NumRows; y++)
            {
                var coord = new BoardCoord(x, y);
                if (gaps.Contains(coord)) continue;
                if (BoardGems[x, y] is not { } gem)
                {
                    if (landing < 0) landing = y;
                    continue;
                }
                if (landing < 0) continue;
                falls.Add(new(coord, new(x, landing)));
                PlaceBoardGem(gem, new(x, landing));
                do landing++; while (gaps.Contains(new(x, landing)));
            }
        }
        return falls;
    }

    /// <summary>All gems in the columns that the segments pass, by column and row.</summary>
    public List<BoardGem> GetLines(IEnumerable<LineSegment<BoardCoord>> lines)
    {
        var coords = new HashSet<BoardCoord>();
        foreach (var line in lines)
            for (var y = line.Bottom.Y; y < Math.Min(line.Top.Y, NumRows); y++) coords.Add(new(line.Bottom.X, y));
        return [.. coords.OrderBy(coord => coord.X).ThenBy(coord => coord.Y).Select(GetBoardGem).OfType<BoardGem>()];
    }

    /// <summary>New gems enter from two board heights above their tile.</summary>
    private LineSegment<BoardCoord> FromAbove(BoardCoord coord) => new(new(coord.X, coord.Y + 2 * NumRows), coord);
}
