using QV.Config;

namespace QV.Tests;

/// <summary>
/// Boards as text: "F" to "H" are the affinities, a digit after a letter makes it a power gem of that rank, and "."
/// is an empty tile. The top row comes first.
/// </summary>
internal static class TestBoard
{
    public static MatchBoard Parse(string rows, Action<Board>? rules = null, MoveDirection moves = MoveDirection.Cardinal)
    {
        var lines = rows.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries);
        var first = lines[0].Count(c => !char.IsDigit(c));
        var board = new MatchBoard(PlainGems.MakeConfig(first, lines.Length, rules: rules, moves: moves));
        for (var y = 0; y < lines.Length; y++)
        {
            var x = 0;
            var line = lines[lines.Length - 1 - y];
            for (var i = 0; i < line.Length; i++)
            {
                if (line[i] != '.')
                {
                    var gem = board.CreateBoardGem(PlainGems.Affinities["FEWLDH".IndexOf(line[i])]);
                    if (i + 1 < line.Length && char.IsDigit(line[i + 1])) gem.ConvertToPowerGem(line[++i] - '0');
                    board.PlaceBoardGem(gem, new(x, y));
                }
                x++;
            }
        }
        return board;
    }

    /// <summary>Returns the board as text.</summary>
    public static string Show(this MatchBoard board) => string.Join(' ', Enumerable.Range(0, board.NumRows).Reverse().Select(y =>
        string.Concat(Enumerable.Range(0, board.NumCols).Select(x => board.GetBoardGem(x, y) is { } gem
            ? $"{"?FEWLDHC"[(int)gem.Affinity]}{(gem.GemType.Rank > 0 ? gem.GemType.Rank.ToString() : "")}"
            : "."))));
}
