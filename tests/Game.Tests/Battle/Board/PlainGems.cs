using QV.Config;

namespace QV.Tests;

/// <summary>Gems of all affinities with their power gems, for boards without a configuration.</summary>
internal static class PlainGems
{
    public static readonly AffinityID[] Affinities =
        [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark, AffinityID.Health];

    private const int Ranks = 3;

    /// <param name="weights">The frequency of each affinity, in order.</param>
    public static BoardConfig MakeConfig(
        int columns, int rows, int seed = 1, IReadOnlyList<double>? weights = null, Func<double>? now = null, Action<Board>? rules = null,
        MoveDirection moves = MoveDirection.Cardinal)
    {
        var data = new Data
        {
            BoardShapes = [], Assets = [], AttackVFXs = [], GemMatchRules = [], GemFamilies = [], GemTypes = [],
            Board = new()
            {
                Columns = columns, Rows = rows, MinMovesForNewBoard = 1, AllowReciprocalMoves = true, DefaultGemFamilyId = "gems",
                CollapseSearchShapeId = "cross",
            },
        };
        data.BoardShapes["cross"] = new("cross", new(1, 1), [new(1, 1), new(0, 1), new(2, 1), new(1, 0), new(1, 2)]);
        data.Assets["none"] = new();
        data.AttackVFXs["none"] = new();
        data.GemMatchRules["swap"] = new() { RuleId = "swap", MatchType = Config.MatchType.PowerSwap };
        data.GemFamilies["gems"] = new() { GemFamilyId = "gems" };
        foreach (var affinity in Affinities)
        {
            for (var rank = 0; rank < Ranks; rank++)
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
        var steps = 0;
        return new()
        {
            Columns = columns,
            Rows = rows,
            Rules = data.Board,
            Data = data,
            TileDistributionInitial = TileDistribution.FromPercentages(weights ?? [1, 1, 1, 1, 1, 1], random),
            TileDistributionGeneral = TileDistribution.FromPercentages(weights ?? [1, 1, 1, 1, 1, 1], random),
            Clock = new(now ?? (() => ++steps)),
            Random = random,
        };
    }
}
