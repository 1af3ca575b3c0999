using QV.Config;

namespace QV.Tests;

public class MoveTests
{
    [Fact]
    public void The_only_move_of_a_board_is_found()
    {
        var board = TestBoard.Parse("WLDE FFEW ELFD");
        var moves = new BoardSwapController(board);
        Assert.False(moves.DetectLockedBoard(1));
        Assert.Equal(3, moves.PossibleMatch.Count);
        Assert.All(moves.PossibleMatch, gem => Assert.Equal(AffinityID.Fire, gem.Affinity));
        Assert.True(moves.DetectLockedBoard(2));
        Assert.False(moves.DetectLockedBoard(0));
        Assert.Equal("WLDE FFEW ELFD", board.Show());
    }

    [Fact]
    public void A_tutorial_defines_its_initial_board()
    {
        var board = new MatchBoard(PlainGems.MakeConfig(3, 2, rules: rules => rules.OverrideStartingGemIds = "F0 W2 | F0\nE0 D0 L1"));
        new BoardSwapController(board).FillPlayableBoard();
        Assert.Equal("FW2F EDL1", board.Show());
    }

    [Theory]
    [InlineData("F1W1 EL", false)]
    [InlineData("F1W EL", true)]
    [InlineData("FWE LDH", true)]
    public void Two_power_gems_side_by_side_are_a_move(string rows, bool locked) =>
        Assert.Equal(locked, new BoardSwapController(TestBoard.Parse(rows)).DetectLockedBoard(1));

    /// <summary>The fast search for moves must agree with the matcher.</summary>
    [Fact]
    public void The_move_search_agrees_with_the_matcher()
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var board = new MatchBoard(PlainGems.MakeConfig(6, 5, seed, weights: [3, 2, 1]));
            board.FillBoard(board.BoardConfig.TileDistributionInitial, int.MaxValue);
            board.GetBoardGem(seed % 6, seed % 5)!.ConvertToPowerGem(1);
            board.GetBoardGem((seed + 1) % 6, seed % 5)!.ConvertToPowerGem(2);
            board.GetBoardGem(seed / 3 % 6, 1)!.Locked = true;
            var trials = new MoveTrials();
            trials.Load(board);
            foreach (var start in board.Coords())
            {
                foreach (var dir in new[] { SwapDir.Right, SwapDir.Up })
                {
                    var target = start + dir.Offset();
                    if (!board.IsValidBoardCoord(target)) continue;
                    trials.Try(start, dir, out var move);
                    Assert.Equal(Slowly(board, start, target), Told(move));
                }
            }
        }

        static string Told(PossibleMove move) => string.Join(' ', new[] { move.Moved, move.Met }
            .Where(match => match.Count > 0).Select(match => $"{match.Affinity}{match.Count}:{match.Tiles}").Order());

        static string Slowly(MatchBoard board, BoardCoord start, BoardCoord target)
        {
            if (board.GetBoardGem(start)!.Locked || board.GetBoardGem(target)!.Locked) return "";
            var copy = board.Clone();
            copy.Swap(start, target, record: false);
            var matcher = new BoardMatcher(copy);
            matcher.PerformMatch(0, markUpgrades: false);
            return string.Join(' ', matcher.MatchGroups.Where(match => match.ContainsCoord(start) || match.ContainsCoord(target))
                .Select(match => $"{match.Affinity}{match.PrimaryMatchCount}:{match.Bitmap}").Order());
        }
    }

    [Fact]
    public void Testing_a_gem_on_neighbouring_tiles_restores_the_board()
    {
        var board = TestBoard.Parse("WEWE FFEF EWFW");
        var moves = new BoardSwapController(board);
        var gem = board.GetBoardGem(2, 0)!;
        Assert.True(moves.PickUp(gem));
        Assert.Equal(4, Assert.Single(moves.MatchesForPotentialMove(SwapDir.Up)).InfoGetMatchLength());
        Assert.Empty(moves.MatchesForPotentialMove(SwapDir.Left));

        Assert.False(moves.SwipeGem(gem, new(0.1f, 0, 0), 0.3f, 1));
        Assert.True(moves.SwipeGem(gem, new(0.8f, 0.1f, 0), 0.3f, 1));
        Assert.False(moves.UnPickup(forceSwap: false, detect: true));
        Assert.Equal("WEWE FFEF EWFW", board.Show());

        moves.PickUp(gem);
        moves.SwipeGem(gem, new(0.8f, 0.1f, 0), 0.3f, 1);
        moves.SwipeGem(gem, new(0.1f, 0.8f, 0), 0.3f, 1);
        Assert.True(moves.UnPickup(forceSwap: false, detect: true));
        Assert.Equal("WEWE FFFF EWEW", board.Show());
    }

    [Theory]
    [InlineData(1, 1, "Right Right Up Up Left Left Down Down Right")]
    [InlineData(2, 1, "None Up Up Up Left Left Down Down Down")]
    public void A_gem_that_is_dragged_at_an_angle_moves_to_the_nearest_tile(int x, int y, string expected)
    {
        var board = TestBoard.Parse("FWE LDH EFW");
        var moves = new BoardSwapController(board);
        float[] angles = [0, 30, 60, 120, 150, 210, 240, 300, 330];
        Assert.Equal(expected, string.Join(' ', angles.Select(float.DegreesToRadians).Select(angle =>
            moves.MoveToSwipeDir(board.GetBoardGem(x, y)!, new(MathF.Cos(angle), MathF.Sin(angle), 0), 0.7f, 1.4f))));
    }

    [Theory]
    [InlineData(MoveDirection.Cardinal, false, SwapDir.None)]
    [InlineData(MoveDirection.Cardinal, true, SwapDir.UpRight)]
    [InlineData(MoveDirection.EightWay, false, SwapDir.UpRight)]
    [InlineData(MoveDirection.Diagonal, false, SwapDir.UpRight)]
    public void A_gem_only_moves_as_its_type_allows(MoveDirection kind, bool force, SwapDir expected)
    {
        var board = TestBoard.Parse("FW EL", moves: kind);
        Assert.Equal(expected, new BoardSwapController(board).CanSwap(board.GetBoardGem(0, 0), board.GetBoardGem(1, 1), force));
    }

    [Fact]
    public void Moves_are_ranked_by_what_they_score()
    {
        var ranked = new List<SwapMove>();
        new BoardSwapController(TestBoard.Parse("WEWWE FFEEF EWFWW")).RankMatches(ranked);
        Assert.NotEmpty(ranked);
        Assert.Equal(ranked.OrderByDescending(move => move.Score).Select(move => move.Score), ranked.Select(move => move.Score));
    }

    [Fact]
    public void Swaps_can_be_undone_during_a_sweep()
    {
        var board = new MatchBoard(PlainGems.MakeConfig(3, 1, rules: rules => rules.AllowSweepMoves = true));
        AffinityID[] row = [AffinityID.Fire, AffinityID.Water, AffinityID.Earth];
        for (var x = 0; x < 3; x++) board.PlaceBoardGem(board.CreateBoardGem(row[x]), new(x, 0));
        board.Swap(new(0, 0), new(1, 0), record: true);
        board.Swap(new(1, 0), new(2, 0), record: true);
        Assert.Equal("WEF", board.Show());
        board.UndoSwaps(1);
        Assert.Equal("WFE", board.Show());
        board.UndoSwaps(0);
        Assert.Equal("FWE", board.Show());
    }

    [Fact]
    public void A_strike_zone_lies_around_its_gem()
    {
        var zone = new BoardStrikeZone { Cells = [.. Enumerable.Repeat(true, 9)] };
        var none = BoardCoord.NullBoardCoord;
        Assert.Equal([none, new(0, 1), new(1, 1), none, new(0, 0), new(1, 0), none, none, none], zone.GetStrikeCoords(new(0, 0)));
    }

    /// <summary>Plays random moves on normal and degenerate boards. Every fill and every shuffle must end.</summary>
    [Fact]
    public async Task Filling_and_shuffling_always_end()
    {
        (int Columns, int Rows, double[] Weights)[] kinds =
            [(7, 5, [1, 1, 1, 1, 1, 1]), (7, 5, [1, 1]), (3, 3, [1, 1, 1, 1, 1, 1]), (1, 1, [1]), (2, 2, [1, 1, 1]), (7, 5, [1]), (8, 16, [1, 1, 1, 1])];
        // Uses its own threads, since other tests wait for work in the thread pool.
        var threads = Environment.ProcessorCount;
        await Task.WhenAll(Enumerable.Range(0, threads).Select(first => Task.Factory.StartNew(() =>
        {
            for (var seed = first; seed < 10_000; seed += threads) Play(seed);
        }, TaskCreationOptions.LongRunning)));

        void Play(int seed)
        {
            // Boards with a single colour or without moves use up all attempts, so only a few of them are tested.
            var kind = kinds[seed % 100 < kinds.Length ? seed % 100 : seed % 2 == 0 ? 0 : 1];
            var board = new MatchBoard(PlainGems.MakeConfig(kind.Columns, kind.Rows, seed, kind.Weights, rules: rules => rules.MinMovesForNewBoard = seed % 4));
            var moves = new BoardSwapController(board);
            var possible = new List<PossibleMove>();
            moves.FillPlayableBoard();
            for (var turn = 0; turn < 3; turn++)
            {
                possible.Clear();
                moves.FindMoves(possible);
                if (possible.Count == 0) break;
                var move = possible[board.BoardConfig.Random.Next(possible.Count)];
                var target = move.Start + move.Dir.Offset();
                var teamUp = BoardSwapController.DetectTeamUp(board.GetBoardGem(target), board.GetBoardGem(move.Start));
                board.Swap(move.Start, target, record: false);
                var matcher = new BoardMatcher(board);
                if (teamUp is not null) matcher.PerformTeamUpMatch(target, move.Start, 0);
                for (var generation = 0; generation < 10 && matcher.PerformMatch(generation, markUpgrades: true) + matcher.MatchTeamUps.Count > 0; generation++)
                {
                    foreach (var match in matcher.GetMatches(generation, RouteType.Manhattan, null)) board.ClearMatch(match);
                    board.DropTiles();
                    board.FillBoardWithMatchAllowance(null, int.MaxValue);
                    matcher.Reset(clearComboCount: false);
                }
                Assert.Empty(board.GetEmptyCoords());
                if (moves.DetectLockedBoard(1)) moves.FillPlayableBoard(board.GetPowerGems());
            }
        }
    }

    [Fact]
    public void The_same_random_seed_gives_the_same_game()
    {
        Assert.Equal(Play(), Play());

        static string Play()
        {
            var board = new MatchBoard(PlainGems.MakeConfig(7, 5, 42));
            new BoardSwapController(board).FillPlayableBoard();
            board.ClearGems([.. board.Gems().Where(gem => gem.Affinity == AffinityID.Fire)]);
            board.DropTiles();
            board.FillBoardWithMatchAllowance(null, 0);
            return board.Show();
        }
    }
}
