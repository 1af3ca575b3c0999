using QV.Config;

namespace QV.Tests;

public class HintTests
{
    /// <summary>Also if gems of different types move in different directions, or not at all.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Hints_are_moves_that_the_board_accepts(bool allowReciprocalMoves)
    {
        for (var seed = 0; seed < 100; seed++)
        {
            var config = PlainGems.MakeConfig(7, 5, seed, rules: board => board.AllowReciprocalMoves = allowReciprocalMoves);
            foreach (var type in config.Data.GemTypes.Values)
                type.Direction = type.Affinity switch
                {
                    AffinityID.Fire or AffinityID.Water => MoveDirection.Horizontal,
                    AffinityID.Earth or AffinityID.Light => MoveDirection.Vertical,
                    _ => MoveDirection.Invalid,
                };
            var board = new MatchBoard(config);
            board.FillBoard(config.TileDistributionInitial, 0);
            var moves = new BoardSwapController(board);
            if (moves.DetectLockedBoard(1)) continue;
            var (start, dir) = (moves.PossibleSwapCoord, moves.PossibleSwapDir);
            Assert.Equal(dir, moves.CanSwap(board.GetBoardGem(start), board.GetBoardGem(start + dir.Offset()), force: false));
            moves.PickUp(board.GetBoardGem(start)!);
            moves.MoveTo(dir);
            Assert.True(moves.UnPickup(forceSwap: false, detect: true));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_board_is_locked_only_without_a_move_although_some_gems_cant_be_moved(bool allowReciprocalMoves)
    {
        for (var seed = 0; seed < 100; seed++)
        {
            var config = PlainGems.MakeConfig(7, 5, seed, rules: board => board.AllowReciprocalMoves = allowReciprocalMoves);
            foreach (var type in config.Data.GemTypes.Values)
                type.Direction = type.Affinity is AffinityID.Fire or AffinityID.Light ? MoveDirection.Cardinal : MoveDirection.Invalid;
            var board = new MatchBoard(config);
            board.FillBoard(config.TileDistributionInitial, 0);
            var moves = new BoardSwapController(board);
            var possible = new List<PossibleMove>();
            moves.FindMoves(possible);
            Assert.Equal(!possible.Exists(move => moves.Accepts(move)), moves.DetectLockedBoard(1));
        }
    }
}
