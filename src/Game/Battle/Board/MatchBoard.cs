using System.Text.RegularExpressions;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// The gems of one battle in their grid, and the statuses of the tiles. Row 0 is the bottom row; gems fall towards it.
/// </summary>
public sealed partial class MatchBoard : IGemGrid
{
    private readonly Stack<BoardCoord> _undoStack = new();

    public BoardConfig BoardConfig { get; private set; }
    public BoardGem?[,] BoardGems { get; private set; }
    public BattleTileStatus?[,] BoardStatus { get; private set; }

    public int NumRows => BoardConfig.Rows;
    public int NumCols => BoardConfig.Columns;
    public int NumTiles => NumRows * NumCols;
    public int MaxDimension => Math.Max(NumRows, NumCols);

    public MatchBoard(BoardConfig config)
    {
        BoardConfig = config;
        BoardGems = new BoardGem?[NumCols, NumRows];
        BoardStatus = new BattleTileStatus?[NumCols, NumRows];
    }

    public MatchBoard Clone()
    {
        var clone = new MatchBoard(BoardConfig);
        clone.Copy(this);
        return clone;
    }

    /// <summary>Makes this board equal to the other one, and reuses its own gems.</summary>
    public void Copy(MatchBoard other)
    {
        if (NumCols != other.NumCols || NumRows != other.NumRows)
        {
            BoardGems = new BoardGem?[other.NumCols, other.NumRows];
            BoardStatus = new BattleTileStatus?[other.NumCols, other.NumRows];
        }
        BoardConfig = other.BoardConfig;
        for (var x = 0; x < NumCols; x++)
        {
            for (var y = 0; y < NumRows; y++)
            {
                BoardStatus[x, y] = other.BoardStatus[x, y];
                if (other.BoardGems[x, y] is not { Destroyed: false } gem) BoardGems[x, y] = null;
                // Clones keep the identity, so only a gem with the same identity can be reused.
                else if (BoardGems[x, y] is { } own && own.InstanceId == gem.InstanceId) own.Copy(gem);
                else BoardGems[x, y] = gem.Clone();
            }
        }
    }

    // --- Cells

    public BoardGem? GetBoardGem(BoardCoord coord) => IsValidBoardCoord(coord) ? BoardGems[coord.X, coord.Y] : null;
    public BoardGem? GetBoardGem(int x, int y) => GetBoardGem(new BoardCoord(x, y));
    public bool IsValidBoardCoord(BoardCoord coord) => (uint)coord.X < (uint)NumCols && (uint)coord.Y < (uint)NumRows;
    public int GetTileIndex(BoardCoord coord) => coord.Y * NumCols + coord.X;
    public BoardCoord GetCoord(int index) => BoardCoord.FromIndex(index, NumCols);
    public BitField128 MaskFor(BoardCoord coord) => BitField128.MaskColumn(NumCols, coord.X, coord.Y, 1);

    /// <summary>Column by column, each from the bottom.</summary>
    public IEnumerable<BoardCoord> Coords()
    {
        for (var x = 0; x < NumCols; x++)
            for (var y = 0; y < NumRows; y++) yield return new(x, y);
    }

    public IEnumerable<BoardGem> Gems() => Coords().Select(GetBoardGem).OfType<BoardGem>();

    /// <summary>Places a gem on a tile. The former gem is removed from the tile, but not destroyed.</summary>
    public void PlaceBoardGem(BoardGem? gem, BoardCoord coord)
    {
        if (gem is null || !IsValidBoardCoord(coord)) return;
        if (GetBoardGem(coord) is { } former && former != gem && former.Coord == coord) former.Coord = BoardCoord.NullBoardCoord;
        if (ReferenceEquals(GetBoardGem(gem.Coord), gem)) BoardGems[gem.Coord.X, gem.Coord.Y] = null;
        gem.Coord = coord;
        BoardGems[coord.X, coord.Y] = gem;
    }

    public void ClearBoardGem(BoardCoord coord)
    {
        if (!IsValidBoardCoord(coord)) return;
        if (GetBoardGem(coord) is { Destroyed: false } gem)
        {
            if (gem.Coord == coord) gem.DestroyGem();
            else gem.Coord = BoardCoord.NullBoardCoord;
        }
        BoardGems[coord.X, coord.Y] = null;
    }

    /// <summary>Places a gem on the tile of another one.</summary>
    public void OverwriteBoardGem(BoardGem gem)
    {
        var coord = gem.Coord;
        if (GetBoardGem(coord) is { } occupant && !ReferenceEquals(occupant, gem)) ClearBoardGem(coord);
        PlaceBoardGem(gem, coord);
    }

    public BoardGem CreateBoardGem(AffinityID affinity) => new(BoardConfig.DefaultGemFamily.GetAffinity(affinity)
        ?? throw new KeyNotFoundException($"the gem family {BoardConfig.DefaultGemFamily.GemFamilyId} has no {affinity}"), BoardConfig.Clock);

    // --- Clearing

    public void ClearAllGems()
    {
        foreach (var gem in Gems()) gem.DestroyGem();
        Array.Clear(BoardGems);
    }

    public void ClearGems(IEnumerable<BoardGem> gems)
    {
        foreach (var gem in gems)
        {
            RemoveFromTile(gem);
            gem.DestroyGem();
        }
    }

    /// <summary>Gems that will be upgraded stay where they are.</summary>
    public void ClearMatch(IMatchInfo match) => ClearGems(GemsOf(match).Where(gem => !gem.WillUpgrade));

    /// <summary>Gems that will be upgraded leave the grid, but are not destroyed.</summary>
    public void CollapseMatch(IMatchInfo match)
    {
        foreach (var gem in GemsOf(match))
        {
            RemoveFromTile(gem);
            if (!gem.WillUpgrade) gem.DestroyGem();
        }
    }

    public void ClearMatchedTiles()
    {
        foreach (var coord in Coords())
            if (GetBoardGem(coord) is { Matched: true, WillUpgrade: false }) ClearBoardGem(coord);
    }

    public bool AllTilesMatched() => Gems().All(gem => gem.Matched);

    public void UnlockAllGems()
    {
        foreach (var gem in BoardGems) gem?.ClearMatchAndUnlock();
    }

    public void ClearUpgrades()
    {
        foreach (var gem in BoardGems)
        {
            gem?.UnmarkUpgrade();
            gem?.ClearMatchAndUnlock();
        }
    }

    private static List<BoardGem> GemsOf(IMatchInfo match) => [.. match.InfoGetGems(), .. match.InfoGetSpecialGems()];

    private void RemoveFromTile(BoardGem gem)
    {
        if (ReferenceEquals(GetBoardGem(gem.Coord), gem)) BoardGems[gem.Coord.X, gem.Coord.Y] = null;
    }

    // --- Upgrades

    public void UpgradeGems(IEnumerable<BoardGem> gems, int rank)
    {
        foreach (var gem in gems)
        {
            if (gem.Destroyed || !gem.UpgradeGem(rank)) continue;
            gem.ClearMatchAndUnlock();
            PlaceBoardGem(gem, gem.Coord);
        }
    }

    /// <summary>Upgrades the gem that absorbs each match.</summary>
    public void UpgradeSlurpGemsForMatches(IReadOnlyDictionary<MatchGroup, BoardGem> gemGroups, bool allowDowngrade)
    {
        foreach (var gem in gemGroups.Values)
        {
            if (gem.UpgradeGemType is { } earned && (gem.UpgradeTargetRank >= gem.GemType.Rank || allowDowngrade)) gem.SetGemType(earned);
            if (gem.IsPowerGem) continue;
            gem.ClearMatchAndUnlock();
            PlaceBoardGem(gem, gem.Coord);
        }
    }

    // --- Swaps

    public int SwapCount => _undoStack.Count / 2;

    public void Swap(BoardCoord coordA, BoardCoord coordB, bool record)
    {
        if (GetBoardGem(coordA) is not { } a || GetBoardGem(coordB) is not { } b) return;
        (BoardGems[coordA.X, coordA.Y], BoardGems[coordB.X, coordB.Y]) = (b, a);
        (a.Coord, b.Coord) = (coordB, coordA);
        a.RefreshTimeStamp();
        b.RefreshTimeStamp();
        if (!record || !BoardConfig.SweepEnabled) return;
        _undoStack.Push(coordA);
        _undoStack.Push(coordB);
    }

    /// <param name="count">0 for all; a negative number for all except that many.</param>
    /// <returns>The gems that moved back.</returns>
    public List<BoardGem> UndoSwaps(int count)
    {
        var moved = new List<BoardGem>();
        for (var left = count <= 0 ? SwapCount + count : Math.Min(count, SwapCount); left > 0; left--)
        {
            var (later, earlier) = (_undoStack.Pop(), _undoStack.Pop());
            Swap(later, earlier, record: false);
            moved.AddRange(new[] { GetBoardGem(later), GetBoardGem(earlier) }.OfType<BoardGem>());
        }
        return moved;
    }

    public void ClearUndoStack() => _undoStack.Clear();

    // --- Statuses and questions

    public BattleTileStatus AddTileStatus(BoardCoord pos, IBoardEffectSource? source, SkillEffect effect, int skew) =>
        BoardStatus[pos.X, pos.Y] = new(pos, source, effect, skew);

    public void ClearTileStatus(BoardCoord pos) => BoardStatus[pos.X, pos.Y] = null;

    public void AddTileDropModifier(TileDropModifier modifier) => BoardConfig.TileDistributionGeneral.AddModifier(modifier);

    public List<BoardGem> GetStatusGems() => [.. Gems().Where(gem => gem.Status is not null)];

    public List<BoardGem> GetPowerGems() => [.. Gems().Where(gem => gem is { Destroyed: false, IsPowerGem: true, IsClear: false })];

    /// <summary>Returns the gems row by row.</summary>
    public List<BoardGem> GetFreeGems(AffinityID affinity)
    {
        var gems = new List<BoardGem>();
        for (var y = 0; y < NumRows; y++)
            for (var x = 0; x < NumCols; x++)
                if (BoardGems[x, y] is { } gem && (affinity == AffinityID.Any ? !gem.IsClear : gem.Affinity == affinity)) gems.Add(gem);
        return gems;
    }

    public int GetLengthForShape(BitField128 shape)
    {
        var length = 0;
        foreach (var index in shape)
            if (GetBoardGem(GetCoord(index)) is { } gem) length += gem.GemType.BonusUpgradeCount + 1;
        return length;
    }

    public List<BoardGem> GetCriticalStrikeTiles(BoardGem gemTile, BoardStrikeZone strikeZone) =>
        [.. strikeZone.GetStrikeCoords(gemTile.Coord).Select(GetBoardGem).OfType<BoardGem>()];

    /// <summary>Returns the longest run of an affinity along the line. One given tile counts as that affinity.</summary>
    public int CountBoardGemMatches(BoardCoord begin, BoardCoord end, BoardCoord incr, BoardCoord skip, AffinityID affinity)
    {
        var (longest, run) = (0, 0);
        for (var at = begin; at != end && IsValidBoardCoord(at); at += incr)
        {
            run = at == skip || GetBoardGem(at)?.Affinity == affinity ? run + 1 : 0;
            longest = Math.Max(longest, run);
        }
        return longest;
    }

    // --- Boards as text

    [GeneratedRegex(@"([FEWLDH])(\d+)", RegexOptions.Multiline)]
    private static partial Regex GemMatcher();

    /// <summary>The format is "F0 W12": letters of affinities with their ranks. Other characters are ignored.</summary>
    public static Queue<(AffinityID Affinity, int Rank)> ParseBoardString(string content) =>
        new(GemMatcher().Matches(content).Select(token =>
            ((AffinityID)("FEWLDH".IndexOf(token.Groups[1].Value[0]) + 1), int.Parse(token.Groups[2].ValueSpan))));

    /// <summary>Whether the clipboard holds a gem for each tile of the board in the current battle.</summary>
    public static bool ValidatePasteBoard() =>
        BattleController.Instance.Live()?.Moves.MatchBoard is { } board && GemMatcher().Count(World.Current.Service<Clipboard>().Text) == board.NumTiles;

    /// <summary>Sets the affinities and ranks of the gems from a text that starts with the top row.</summary>
    public List<BoardGem> Paste(string boardText)
    {
        var entries = ParseBoardString(boardText);
        if (entries.Count < NumTiles) throw new FormatException($"the board text has {entries.Count} gems; the board has {NumTiles} tiles");
        var gems = new List<BoardGem>();
        for (var y = NumRows - 1; y >= 0; y--)
        {
            for (var x = 0; x < NumCols; x++)
            {
                var (affinity, rank) = entries.Dequeue();
                var gem = BoardGems[x, y] ?? throw new InvalidOperationException($"there is no gem at ({x},{y}) to be changed");
                gem.SetAffinity(affinity, rank);
                if (gem.GemType.Rank != rank)
                {
                    gem.ConvertToRegular();
                    gem.ConvertToPowerGem(rank);
                }
                gems.Add(gem);
            }
        }
        return gems;
    }
}
