using System.Numerics;
using QV.Config;

namespace QV;

/// <summary>A possible move and its score.</summary>
public readonly record struct SwapMove(BoardCoord Start, SwapDir Dir, AffinityID Affinity, float Score)
{
    /// <summary>The best first.</summary>
    public static readonly IComparer<SwapMove> Comparer = Comparer<SwapMove>.Create((left, right) => right.Score.CompareTo(left.Score));
}

/// <summary>The matches of one move of the held gem.</summary>
public sealed record MatchMemo(List<IMatchInfo> Match, SwapDir Dir);

/// <summary>
/// The rules of moves. Moves of the held gem are tested on a copy of the board, so the board itself changes only when a move is
/// made. Also finds all moves of the board, for hints, for automatic play, and to detect a board without moves.
/// </summary>
public sealed class BoardSwapController
{
    private const int NumRows = 3;
    private const int NumCols = 3;
    private const int NumTiles = NumRows * NumCols;
    private const int CenterTileIndex = 4;

    /// <summary>The weight of the partner's gems in a team-up.</summary>
    private const float TeamupFactor = 0.5f;

    /// <summary>The number of attempts to get a board with enough moves, before one with fewer is accepted.</summary>
    private const int MostShuffles = 200;

    private static readonly List<IMatchInfo> EmptyMatches = [];

    private readonly MatchMemo?[] _potentialMatches = new MatchMemo?[NumTiles];
    private readonly MoveTrials _trials = new();
    private readonly MatchBoard _scratchBoard;

    public MatchBoard Board { get; }
    public List<BoardCoord> AllCoords { get; }

    /// <summary>The original tile of the held gem.</summary>
    public BoardCoord CenterCoord { get; private set; }

    /// <summary>The index of the tested tile in the window of 3 x 3 tiles around the held gem's own tile, which is 4.</summary>
    public int IndexAtCenter { get; private set; } = CenterTileIndex;

    /// <summary>The tile on which the held gem is tested, or its own tile.</summary>
    public BoardCoord TrialCoord => GetBoardCoord(IndexAtCenter);

    public IMatchInfo? LastMatch { get; private set; }

    /// <summary>The two tiles of a team-up.</summary>
    public IReadOnlySet<BoardCoord>? LastTeamUp { get; private set; }

    /// <summary>The gem that the last test moved to the held gem's tile.</summary>
    public BoardGem? LastScratchSwapA { get; private set; }

    /// <summary>The held gem at its position of the last test.</summary>
    public BoardGem? LastScratchSwapB { get; private set; }

    /// <summary>The move that the last search found, for hints.</summary>
    public BoardCoord PossibleSwapCoord { get; private set; }

    public SwapDir PossibleSwapDir { get; private set; }
    public IReadOnlyList<BoardGem> PossibleMatch { get; private set; } = [];

    private bool AllowReciprocalMoves => Board.BoardConfig.Rules.AllowReciprocalMoves;

    public BoardSwapController(MatchBoard board)
    {
        Board = board;
        _scratchBoard = board.Clone();
        AllCoords = [.. Enumerable.Range(0, board.NumTiles).Select(board.GetCoord)];
    }

    // --- Directions

    private int GetIndex(BoardCoord coord)
    {
        var (x, y) = (coord.X - CenterCoord.X + 1, coord.Y - CenterCoord.Y + 1);
        return x is >= 0 and < NumCols && y is >= 0 and < NumRows ? NumRows * x + y : -1;
    }

    private BoardCoord GetBoardCoord(int index) => CenterCoord + new BoardCoord(index / NumRows - 1, index % NumRows - 1);

    /// <summary>The tile that the held gem would move to, or its own tile if it can't move.</summary>
    public BoardCoord MoveDirToTargetCoord(SwapDir dir, bool clampToBounds)
    {
        var target = CenterCoord + dir.Offset();
        if (clampToBounds && !Board.IsValidBoardCoord(target)) return CenterCoord;
        return Board.GetBoardGem(target)?.Locked == true ? CenterCoord : target;
    }

    /// <summary>The direction in which two gems may be swapped. They need not be neighbours.</summary>
    /// <param name="force">Whether to ignore the restrictions of gem types.</param>
    public SwapDir CanSwap(BoardGem? gem, BoardGem? other, bool force)
    {
        if (gem is null || other is null || gem.Coord == other.Coord) return SwapDir.None;
        var (horizontal, vertical, diagonal) = force ? (true, true, true) : gem.GemType.Direction.Axes();
        if (AllowReciprocalMoves && gem.GemType.Rank < other.GemType.Rank)
        {
            var more = other.GemType.Direction.Axes();
            (horizontal, vertical, diagonal) = (horizontal | more.Horizontal, vertical | more.Vertical, diagonal | more.Diagonal);
        }
        var dir = (Math.Sign(other.Coord.X - gem.Coord.X), Math.Sign(other.Coord.Y - gem.Coord.Y)) switch
        {
            (1, 0) => SwapDir.Right,
            (1, 1) => SwapDir.UpRight,
            (0, 1) => SwapDir.Up,
            (-1, 1) => SwapDir.UpLeft,
            (-1, 0) => SwapDir.Left,
            (-1, -1) => SwapDir.DownLeft,
            (0, -1) => SwapDir.Down,
            _ => SwapDir.DownRight,
        };
        var allowed = dir switch
        {
            SwapDir.Left or SwapDir.Right => horizontal,
            SwapDir.Up or SwapDir.Down => vertical,
            _ => diagonal,
        };
        return allowed ? dir : SwapDir.None;
    }

    /// <summary>The direction in which a finger pushes a gem: to the nearest tile that the gem can move to.</summary>
    /// <param name="move">The distance from the start of the touch, in tiles.</param>
    public SwapDir MoveToSwipeDir(BoardGem gem, Vector3 move, float innerThreshold, float outerThreshold)
    {
        if (move.LengthSquared() < innerThreshold * innerThreshold) return SwapDir.None;
        var target = move == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(move) * outerThreshold;
        // If the gem's own tile is nearer, it stays there. Otherwise, gems that are pushed off the board would move sideways.
        var (result, best) = (SwapDir.None, target.LengthSquared());
        for (var y = -1; y <= 1; y++)
        {
            for (var x = -1; x <= 1; x++)
            {
                var coord = gem.Coord + new BoardCoord(x, y);
                if (!Board.IsValidBoardCoord(coord)) continue;
                var distance = Vector3.DistanceSquared(target, new(x, y, 0));
                if (distance < best && CanSwap(gem, Board.GetBoardGem(coord), force: false) is var dir and not SwapDir.None) (result, best) = (dir, distance);
            }
        }
        return result;
    }

    // --- The held gem

    /// <summary>Picks up a gem, and finds the matches of each of its moves.</summary>
    public bool PickUp(BoardGem centergem)
    {
        if (centergem.Locked) return false;
        CenterCoord = centergem.Coord;
        _scratchBoard.Copy(Board);
        _scratchBoard.ClearUpgrades();
        IndexAtCenter = CenterTileIndex;
        ResetLastMatch();
        foreach (var dir in centergem.GemType.Direction.Moves())
        {
            MoveTo(dir);
            if (IndexAtCenter == CenterTileIndex) continue;
            var swapped = GetBoardCoord(IndexAtCenter);
            var matches = DetectTwoMatches(swapped, CenterCoord);
            if (matches.Count > 0 && (AllowReciprocalMoves || matches.Exists(match => match.ContainsCoord(swapped))))
                _potentialMatches[IndexAtCenter] = new(matches, dir);
            MoveBackToCenter();
        }
        return true;
    }

    public List<IMatchInfo> MatchesForPotentialMove(SwapDir dir)
    {
        var target = MoveDirToTargetCoord(dir, clampToBounds: true);
        return target == CenterCoord ? EmptyMatches : _potentialMatches[GetIndex(target)]?.Match ?? EmptyMatches;
    }

    public void ClearPotentialMatches() => Array.Clear(_potentialMatches);

    /// <returns>Whether the drag is long enough to move the gem.</returns>
    public bool SwipeGem(BoardGem gem, Vector3 move, float inner, float outer)
    {
        var dir = MoveToSwipeDir(gem, move, inner, outer);
        if (dir != SwapDir.None) MoveTo(dir);
        return dir != SwapDir.None;
    }

    public void MoveTo(SwapDir dir)
    {
        var target = MoveDirToTargetCoord(dir, clampToBounds: true);
        if (target != CenterCoord) MoveTo(target);
    }

    /// <summary>Tests the held gem on a tile around its own, and undoes the previous test.</summary>
    public void MoveTo(BoardCoord coord)
    {
        var index = GetIndex(coord);
        if (index < 0 || index == IndexAtCenter || Board.GetBoardGem(coord) is not { Locked: false }) return;
        if (IndexAtCenter != CenterTileIndex) SwapCenterTile(IndexAtCenter);
        IndexAtCenter = index;
        if (index != CenterTileIndex) SwapCenterTile(index);
    }

    public void MoveBackToCenter() => MoveTo(CenterCoord);

    private void SwapCenterTile(int index)
    {
        var tile = GetBoardCoord(index);
        _scratchBoard.Swap(CenterCoord, tile, record: false);
        (LastScratchSwapA, LastScratchSwapB) = (_scratchBoard.GetBoardGem(CenterCoord), _scratchBoard.GetBoardGem(tile));
    }

    /// <summary>Releases the held gem, and makes its move if there is one.</summary>
    /// <param name="forceSwap">Whether to swap even without a match.</param>
    /// <param name="detect">Whether to look for a match. Otherwise only a forced swap is made.</param>
    /// <returns>Whether the board has changed.</returns>
    public bool UnPickup(bool forceSwap, bool detect)
    {
        (LastMatch, LastTeamUp) = (null, null);
        if (IndexAtCenter == CenterTileIndex) return false;
        var target = GetBoardCoord(IndexAtCenter);
        if (detect) Detect(target);
        if (LastMatch is null && LastTeamUp is null && !forceSwap)
        {
            IndexAtCenter = CenterTileIndex;
            return false;
        }
        Board.Swap(CenterCoord, target, record: true);
        return true;
    }

    public void FinishUnPickup() => ResetLastMatch();

    public void ResetLastMatch()
    {
        LastMatch = null;
        LastTeamUp = null;
        LastScratchSwapA = null;
        LastScratchSwapB = null;
    }

    /// <summary>Makes a known move.</summary>
    public void ForceSwap(BoardCoord center, BoardCoord target)
    {
        (LastScratchSwapA, LastScratchSwapB) = (_scratchBoard.GetBoardGem(center), _scratchBoard.GetBoardGem(target));
        Board.Swap(center, target, record: false);
    }

    // --- The matches of a move

    /// <summary>Finds the matches of the tested move.</summary>
    public void Detect(BoardCoord targetCoord)
    {
        DetectTeamUp();
        LastMatch = AllowReciprocalMoves && LastScratchSwapA is { Destroyed: false } a && LastScratchSwapB is { Destroyed: false } b
            ? DetectTwoMatches(a.Coord, b.Coord).FirstOrDefault()
            : DetectMatches(targetCoord);
    }

    public void DetectTeamUp() => LastTeamUp = DetectTeamUp(LastScratchSwapA, LastScratchSwapB);

    public static IReadOnlySet<BoardCoord>? DetectTeamUp(BoardGem? swapA, BoardGem? swapB) =>
        swapA is { Destroyed: false, IsClear: false, IsPowerGem: true } && swapB is { Destroyed: false, IsClear: false, IsPowerGem: true }
            ? new HashSet<BoardCoord> { swapA.Coord, swapB.Coord }
            : null;

    /// <summary>Returns the first match of the tested move that contains the tile.</summary>
    public IMatchInfo? DetectMatches(BoardCoord targetCoord)
    {
        var matcher = new BoardMatcher(_scratchBoard);
        matcher.PerformMatch(0, markUpgrades: false);
        return matcher.FirstMatch(match => targetCoord == BoardCoord.NullBoardCoord || match.ContainsCoord(targetCoord));
    }

    /// <summary>Returns all matches of the tested move that contain one of the tiles, and the team-up of their gems.</summary>
    public List<IMatchInfo> DetectTwoMatches(BoardCoord targetCoord, BoardCoord otherCoord)
    {
        var matcher = new BoardMatcher(_scratchBoard);
        matcher.PerformMatch(0, markUpgrades: false);
        if (DetectTeamUp(Board.GetBoardGem(targetCoord), Board.GetBoardGem(otherCoord)) is not null) matcher.PerformTeamUpMatch(targetCoord, otherCoord, 0);
        var matches = new List<IMatchInfo>([.. matcher.MatchGroups, .. matcher.MatchTeamUps]);
        matches.RemoveAll(match => !match.ContainsCoord(targetCoord) && !match.ContainsCoord(otherCoord));
        _scratchBoard.UnlockAllGems();
        return matches;
    }

    // --- The moves of the whole board

    /// <summary>Adds every legal move with its matches.</summary>
    public void FindMoves(List<PossibleMove> moves)
    {
        _trials.Load(Board);
        _trials.FindMoves(moves);
    }

    /// <summary>Whether the player can make the move. The rules may require a match of the moved gem itself.</summary>
    public bool Accepts(in PossibleMove move) => AllowReciprocalMoves || move.TeamUp || move.Moved.Count > 0;

    /// <summary>Adds an entry for every match of every move, the best first.</summary>
    public void RankMatches(List<SwapMove> moves)
    {
        var possible = new List<PossibleMove>();
        FindMoves(possible);
        foreach (var move in possible)
        {
            Rank(move.Moved.Affinity, move.Moved.Count);
            Rank(move.Met.Affinity, move.Met.Count);
            if (!move.TeamUp) continue;
            var (one, other) = (Board.GetBoardGem(move.Start)!.Affinity, Board.GetBoardGem(move.Start + move.Dir.Offset())!.Affinity);
            var (oneCount, otherCount) = (CountForTeamUp(one), CountForTeamUp(other));
            if (one == other)
            {
                Rank(one, oneCount);
                continue;
            }
            Rank(one, TeamupFactor * otherCount + oneCount);
            Rank(other, TeamupFactor * oneCount + otherCount);

            void Rank(AffinityID affinity, float score)
            {
                if (score > 0) moves.SortedInsert(new(move.Start, move.Dir, affinity, score), SwapMove.Comparer);
            }
        }

        int CountForTeamUp(AffinityID affinity) => 1 + Board.GetFreeGems(affinity).Sum(gem => gem.GemType.ComboScore + 1);
    }

    /// <summary>
    /// Whether the board has fewer moves than asked for. A move counts if the gem that comes to the first tile matches, or
    /// if it is a team-up. A match of the moved gem counts if only this gem may match, or if the other one can't be moved. The last
    /// move found is kept for a hint.
    /// </summary>
    public bool DetectLockedBoard(int requiredMoves)
    {
        (PossibleSwapDir, PossibleSwapCoord, PossibleMatch) = (SwapDir.None, default, []);
        if (requiredMoves < 1) return false;
        _trials.Load(Board);
        AllCoords.Shuffle(Board.BoardConfig.Random);
        var (count, hint) = (0, default(PossibleMove));
        foreach (var coord in AllCoords)
        {
            if (Board.GetBoardGem(coord) is not { } gem) continue;
            foreach (var dir in gem.GemType.Direction.Moves())
            {
                if (count == requiredMoves || !_trials.Try(coord, dir, out var move) || !Counts(move)) continue;
                hint = move;
                count++;
            }
        }
        if (count > 0) SetHint(hint);
        return count < requiredMoves;

        bool Counts(in PossibleMove move) => AllowReciprocalMoves
            ? move.TeamUp || move.Met.Count > 0
                || (move.Moved.Count > 0 && (move.Moved.Tiles.TestIndex(Board.GetTileIndex(move.Start)) || !CanMove(move.Start + move.Dir.Offset())))
            : Accepts(move);

        bool CanMove(BoardCoord coord) => !Board.GetBoardGem(coord)!.GemType.Direction.Moves().IsEmpty;
    }

    /// <summary>Chooses a team-up of power gems for the next hint.</summary>
    /// <returns>Whether there is one.</returns>
    public bool HintTeamUp()
    {
        var moves = new List<PossibleMove>();
        FindMoves(moves);
        var index = moves.FindIndex(static move => move.TeamUp);
        if (index >= 0) SetHint(moves[index]);
        return index >= 0;
    }

    private void SetHint(in PossibleMove move)
    {
        var target = move.Start + move.Dir.Offset();
        // The hint starts at the gem that will match, unless its type can't be moved in that direction.
        var startsAtMet = move.Met.Count > 0 && !move.TeamUp
            && CanSwap(Board.GetBoardGem(target), Board.GetBoardGem(move.Start), force: false) != SwapDir.None;
        (PossibleSwapCoord, PossibleSwapDir) = startsAtMet ? (target, move.Dir.Opposite()) : (move.Start, move.Dir);
        if (move.TeamUp)
        {
            PossibleMatch = [Board.GetBoardGem(move.Start)!, Board.GetBoardGem(target)!];
            return;
        }
        // Collect the gems at their positions before the move.
        var tiles = move.Met.Count > 0 ? move.Met.Tiles : move.Moved.Tiles;
        var gems = new List<BoardGem>();
        foreach (var index in tiles)
        {
            var coord = Board.GetCoord(index);
            gems.Add(Board.GetBoardGem(coord == move.Start ? target : coord == target ? move.Start : coord)!);
        }
        PossibleMatch = gems;
    }

    // --- New boards

    /// <summary>Refills the board until it has the number of moves that its rules require, or with the gems that they list.</summary>
    /// <param name="keep">The gems to keep; null for a new board.</param>
    /// <returns>False if the board can't have any moves.</returns>
    public bool FillPlayableBoard(IReadOnlyList<BoardGem>? keep = null)
    {
        var rules = Board.BoardConfig.Rules;
        if (keep is null && !string.IsNullOrEmpty(rules.OverrideStartingGemIds))
        {
            Board.FillInitialBoard();
            Board.Paste(rules.OverrideStartingGemIds);
            return true;
        }
        var required = rules.MinMovesForNewBoard;
        for (var attempt = 1; ; attempt++)
        {
            Board.ClearAllGems();
            Board.FillInitialBoard(keep);
            // Accept fewer moves after many attempts, since some rules allow no better board.
            if (attempt > MostShuffles / 2) required = Math.Min(required, 1);
            if (!DetectLockedBoard(required)) return true;
            if (attempt >= MostShuffles) return false;
        }
    }
}
