using BenchmarkDotNet.Attributes;
using QV;
using QV.Tests;

namespace Vantorial.Bench;

/// <summary>The search for all legal moves on a full board, with their matches. Goals: under 20 µs, no allocations.</summary>
[MemoryDiagnoser]
public class Moves
{
    private readonly List<PossibleMove> _moves = new(256);
    private BoardSwapController _controller = null!;

    [GlobalSetup]
    public void Setup()
    {
        var board = new MatchBoard(PlainGems.MakeConfig(7, 5, seed: 7));
        _controller = new(board);
        _controller.FillPlayableBoard();
    }

    [Benchmark]
    public int AllMoves()
    {
        _moves.Clear();
        _controller.FindMoves(_moves);
        return _moves.Count;
    }
}
