using QV;
using QV.Config;

namespace Vantorial.Game.Tests.Battle;

/// <summary>
/// Boards as one sees them: "F" to "H" are the affinities, a digit behind one makes it a power gem of that rank, "." is an
/// empty tile. The top row comes first.
/// </summary>
internal static class TestBoard
{
    private static readonly AffinityID[] Affinities =
        [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark, AffinityID.Health];

    public static MatchBoard Parse(string rows, Action<Board>? rules = null, MoveDirection moves = MoveDirection.Cardinal)
    {
        var lines = rows.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries);
        var first = lines[0].Count(c => !char.IsDigit(c));
        var board = new MatchBoard(Config(first, lines.Length, rules: rules, moves: moves));
        for (var y = 0; y < lines.Length; y++)
        {
            var x = 0;
            var line = lines[lines.Length - 1 - y];
            for (var i = 0; i < line.Length; i++)
            {
                if (line[i] != '.')
                {
                    var gem = board.CreateBoardGem(Affinities["FEWLDH".IndexOf(line[i])]);
                    if (i + 1 < line.Length && char.IsDigit(line[i + 1])) gem.ConvertToPowerGem(line[++i] - '0');
                    board.PlaceBoardGem(gem, new(x, y));
                }
                x++;
            }
        }
        return board;
    }

    public static BoardConfig Config(
        int columns, int rows, int seed = 1, IReadOnlyList<double>? weights = null, Action<Board>? rules = null, MoveDirection moves = MoveDirection.Cardinal)
    {
        var data = new Data
        {
            BoardShapes = [], Assets = [], AttackVFXs = [], GemMatchRules = [], GemFamilies = [], GemTypes = [],
            Board = new()
            {
                Columns = columns, Rows = rows, MinMovesForNewBoard = 1, AllowReciprocalMoves = true, DefaultGemFamilyId = "gems", CollapseSearchShapeId = "cross",
            },
        };
        data.BoardShapes["cross"] = new("cross", new(1, 1), [new(1, 1), new(0, 1), new(2, 1), new(1, 0), new(1, 2)]);
        data.Assets["none"] = new();
        data.AttackVFXs["none"] = new();
        data.GemMatchRules["swap"] = new() { RuleId = "swap", MatchType = QV.Config.MatchType.PowerSwap };
        data.GemFamilies["gems"] = new() { GemFamilyId = "gems" };
        foreach (var affinity in Affinities)
        {
            for (var rank = 0; rank < 3; rank++)
            {
                data.GemTypes[$"{affinity}{rank}"] = new()
                {
                    GemTypeId = $"{affinity}{rank}", Affinity = affinity, Rank = rank, RequiredMatchCount = 3 + rank, Direction = moves,
                    GemScore = rank switch { 1 => 1.5, 2 => 2, _ => 0 }, BonusUpgradeCount = rank, MatchRules = rank > 0 ? ["swap"] : [],
                    FamilyId = "gems", GemPackAssetId = "none", AttackVfxId = "none", CollapseShape = "cross",
                };
            }
        }
        data.SetupData(data.BoardShapes.Values);
        data.SetupData(data.GemTypes.Values);
        data.SetupData(data.GemFamilies.Values);
        data.SetupData(data.Board);
        data.Board.ResetDefaultFamily();
        rules?.Invoke(data.Board);
        var random = new Random(seed);
        var time = 0.0;
        return new()
        {
            Columns = columns,
            Rows = rows,
            Rules = data.Board,
            DefaultGemFamily = data.Board.DefaultGemFamily,
            TileDistributionInitial = TileDistribution.FromPercentages(weights ?? [1, 1, 1, 1, 1, 1], random),
            TileDistributionGeneral = TileDistribution.FromPercentages(weights ?? [1, 1, 1, 1, 1, 1], random),
            Clock = new(() => time += 0.001),
            Random = random,
        };
    }

    /// <summary>The board as text again.</summary>
    public static string Show(this MatchBoard board) => string.Join(' ', Enumerable.Range(0, board.NumRows).Reverse().Select(y =>
        string.Concat(Enumerable.Range(0, board.NumCols).Select(x => board.GetBoardGem(x, y) is { } gem
            ? $"{"?FEWLDHC"[(int)gem.Affinity]}{(gem.GemType.Rank > 0 ? gem.GemType.Rank.ToString() : "")}"
            : "."))));
}
