using System.Text;
using QV.Config;

namespace QV;

/// <summary>The neighbours on the path to the gem that absorbs a match.</summary>
public enum RouteType
{
    None = 0,
    Manhattan = 1,
    EightWay = 2,
}

/// <summary>
/// Finds the matches of a board: runs along rows and columns, team-ups of power gems, and collapses. Matches are numbered
/// through all steps of a cascade.
/// </summary>
public sealed class BoardMatcher(MatchBoard board)
{
    private readonly Queue<MatchGroup> _matchGroupPool = new();

    public MatchBoard Board { get; private set; } = board;

    /// <summary>No two runs among them share a tile; collapses may.</summary>
    public List<MatchGroup> MatchGroups { get; } = [];

    public List<MatchTeamUp> MatchTeamUps { get; } = [];
    public int ComboCount { get; private set; }
    public bool HasMatches => MatchGroups.Count > 0 || MatchTeamUps.Count > 0;

    public delegate bool MatchTest(IMatchInfo match);

    public void Reset(MatchBoard board)
    {
        Board = board;
        Reset(clearComboCount: true);
    }

    public void Reset(bool clearComboCount)
    {
        if (clearComboCount) ComboCount = 0;
        MatchGroups.Clear();
        MatchTeamUps.Clear();
        Board.ClearUpgrades();
    }

    // --- Runs

    /// <returns>The number of new or extended matches.</returns>
    public int PerformMatch(int generation, bool markUpgrades)
    {
        var before = ComboCount;
        for (var i = 0; i < Board.MaxDimension; i++)
        {
            if (i < Board.NumCols) SweepAndMerge(generation, new(i, 0), new(0, 1));
            if (i < Board.NumRows) SweepAndMerge(generation, new(0, i), new(1, 0));
        }
        if (markUpgrades && ComboCount > before)
            for (var i = MatchGroups.Count - 1; i >= 0; i--) MatchGroups[i].MarkUpgrades();
        return ComboCount - before;
    }

    private void SweepAndMerge(int generation, BoardCoord origin, BoardCoord step)
    {
        var line = MatchLine.NullMatchLine;
        for (var at = origin; Board.IsValidBoardCoord(at); at += step)
        {
            var gem = Board.GetBoardGem(at);
            if (MatchLine.Append(ref line, gem, at)) continue;
            MergeLine(line, generation);
            line = MatchLine.NullMatchLine;
            MatchLine.Append(ref line, gem, at);
        }
        MergeLine(line, generation);
    }

    private void MergeLine(MatchLine line, int generation)
    {
        if (!line.IsEmpty && line.Count >= Board.BoardConfig.MinMatchLen) MergeLine(line.AffinityId, line.GetBitmapForBoard(Board), generation);
    }

    private void MergeLine(AffinityID affinity, BitField128 bitmap, int generation)
    {
        var at = MatchGroups.FindIndex(group => group.Intersects(affinity, bitmap));
        if (at < 0) AddLine(affinity, bitmap, generation);
        else if (MatchGroups[at].Merge(bitmap)) Renumber(at);
    }

    /// <summary>An extended group may touch others now. It gets the number of its last extension, and moves behind them.</summary>
    private void Renumber(int at)
    {
        while (true)
        {
            var grown = MatchGroups[at];
            grown.Combo = ++ComboCount;
            MatchGroups.RemoveAt(at);
            var touched = MatchGroups.FindIndex(at, grown.Intersects);
            if (touched < 0)
            {
                MatchGroups.Add(grown);
                return;
            }
            var added = MatchGroups[touched].Merge(grown);
            _matchGroupPool.Enqueue(grown);
            if (!added) return;
            at = touched;
        }
    }

    private MatchGroup AddLine(AffinityID affinity, BitField128 bitmap, int generation)
    {
        var group = _matchGroupPool.TryDequeue(out var pooled) ? pooled.Reset(Board, affinity, bitmap) : new(Board, affinity, bitmap);
        (group.Generation, group.Combo) = (generation, ++ComboCount);
        MatchGroups.Add(group);
        return group;
    }

    // --- Team-ups

    /// <summary>Matches two swapped power gems with every gem of their affinities.</summary>
    public void PerformTeamUpMatch(BoardCoord coordA, BoardCoord coordB, int generation)
    {
        if (Board.GetBoardGem(coordA) is not { } a || Board.GetBoardGem(coordB) is not { } b) return;
        a.Matched = b.Matched = true;
        List<BoardGem> gems = [a, b, .. Board.GetFreeGems(a.Affinity)];
        if (b.Affinity != a.Affinity) gems.AddRange(Board.GetFreeGems(b.Affinity));
        // The other gems stay unlocked, which distinguishes them from the two power gems.
        foreach (var gem in gems) gem.MatchWithoutLock();
        MatchTeamUps.Add(new(Board, ++ComboCount, gems, generation));
    }

    // --- Collapses

    /// <summary>Finds regions that fit the shape of a gem that they can create.</summary>
    /// <param name="matchesAreGreedy">No tile is used twice.</param>
    public void PerformCollapseMatch(int generation, bool matchesAreGreedy)
    {
        var rules = Board.BoardConfig.Rules;
        var maps = CollapsableTiles();
        foreach (var gem in Board.Gems().OrderBy(gem => rules.SearchShape.SortPriority(gem.Coord)).ThenByDescending(gem => gem.GemType.Rank))
        {
            if (!maps.TryGetValue(gem.Affinity, out var map)) continue;
            var type = gem.GemType.Family.MatchRankShape(gem.GemType.Affinity, map, Board, gem.Coord);
            if (type is null || type.Rank < rules.CollapseRank) continue;
            var shape = type.CollapseShapeMap.MaskForBoard(Board, gem.Coord);
            var region = (map & shape).FloodReject(Board.NumCols, gem.Coord.X, gem.Coord.Y);
            if (region.CountBits() < rules.MinimumCollapseLength) continue;
            if (Board.GetLengthForShape(region) < Math.Max(type.RequiredMatchCount, rules.RequiredMatchCountOverride)) continue;

            var group = AddLine(gem.Affinity, region, generation);
            (group.Bitmap2, group.TargetRank) = (shape, type);
            group.MarkSpecific(gem, rules.GemTypeUpgradeForMatch(group, rankIncrementsLength: true));
            if (matchesAreGreedy) maps[gem.Affinity] = map & ~region;
        }
    }

    private Dictionary<AffinityID, BitField128> CollapsableTiles()
    {
        var maps = new Dictionary<AffinityID, BitField128>();
        foreach (var gem in Board.Gems())
        {
            if (gem.IsClear) continue;
            if (gem.Status is { } status && status.OwnerSkill?.IsOfAnyType(Board.BoardConfig.CollapsableSkillTypes) != true) continue;
            maps[gem.Affinity] = maps.GetValueOrDefault(gem.Affinity) | Board.MaskFor(gem.Coord);
        }
        return maps;
    }

    // --- Results

    /// <summary>Returns the matches of one step with the paths of their gems, groups first.</summary>
    /// <param name="touching">Only matches with one of these tiles; null for all.</param>
    public List<IMatchInfo> GetMatches(int generation, RouteType routes, IReadOnlyCollection<BoardCoord>? touching)
    {
        var matches = new List<IMatchInfo>();
        foreach (var group in MatchGroups)
        {
            if (routes != RouteType.None) group.CacheGems();
            if (group.Generation != generation) continue;
            if (routes != RouteType.None) group.GenerateRoutes(routes);
            Add(group, group.Gems);
        }
        foreach (var teamUp in MatchTeamUps)
            if (teamUp.InfoGetGeneration() == generation) Add(teamUp, [.. teamUp.InfoGetGems(), .. teamUp.InfoGetSpecialGems()]);
        return matches;

        void Add(IMatchInfo match, List<BoardGem> gems)
        {
            foreach (var gem in gems) BindTileStatus(gem);
            if (touching?.Any(match.ContainsCoord) ?? true) matches.Add(match);
        }
    }

    /// <summary>Returns the groups in the order of their numbers.</summary>
    public List<MatchGroup> GetMatchGroups(int generation)
    {
        var groups = MatchGroups.FindAll(group => group.Generation == generation);
        groups.Sort(CompareMatchGroups);
        return groups;
    }

    public IMatchInfo? FirstMatch(MatchTest test) => MatchGroups.Find(group => test(group)) ?? (IMatchInfo?)MatchTeamUps.Find(teamUp => test(teamUp));

    public bool BindTileStatus(BoardGem gem)
    {
        gem.TileStatus = Board.IsValidBoardCoord(gem.Coord) ? Board.BoardStatus[gem.Coord.X, gem.Coord.Y] : null;
        return true;
    }

    public static int CompareMatchGroups(IMatchInfo left, IMatchInfo right)
    {
        var order = left.InfoGetSequenceCount().CompareTo(right.InfoGetSequenceCount());
        return order != 0 ? order : left.InfoGetMatchLength().CompareTo(right.InfoGetMatchLength());
    }

    public void UnlockAllGems() => Board.UnlockAllGems();

    public static List<BoardGem> GetUnmatchedPowerGems(List<BoardGem> gems) => gems.FindAll(gem => gem is { IsPowerGem: true, Matched: false });

    /// <summary>
    /// Returns the events of a sweep over lines, from left to right: horizontal lines are there twice, at their start and at their end,
    /// and vertical ones once.
    /// </summary>
    /// <param name="lines">In the order of <see cref="MatchLine.SweepEventCompare"/>.</param>
    public static Queue<MatchLine> GenerateMergeSweepEvents(List<MatchLine> lines)
    {
        var (events, active) = (new Queue<MatchLine>(), new List<MatchLine>());
        foreach (var line in lines)
        {
            if (line.IsHoriz) active.Add(line);
            else End(other => other.Max.X < line.Min.X);
            events.Enqueue(line);
        }
        End(static _ => true);
        return events;

        void End(Predicate<MatchLine> hasEnded)
        {
            foreach (var line in active.FindAll(hasEnded)) events.Enqueue(line);
            active.RemoveAll(hasEnded);
        }
    }

    public string MatchResultsString()
    {
        var text = new StringBuilder("Match Results: \n");
        if (MatchGroups.Count == 0) text.Append("  None");
        foreach (var group in MatchGroups) text.Append($"Combo {group.Combo}: {group.Affinity} -- {group}\n");
        return text.ToString();
    }
}
