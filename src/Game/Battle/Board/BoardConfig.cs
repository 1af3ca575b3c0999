using QV.Config;

namespace QV;

/// <summary>What one battle's board needs to know: its size, its rules, its gems, and its own time and chance.</summary>
public sealed class BoardConfig
{
    /// <summary>The view may lower it before the board is made.</summary>
    public required int Rows { get; set; }

    public required int Columns { get; init; }

    /// <summary>For the first fill.</summary>
    public required TileDistribution TileDistributionInitial { get; init; }

    /// <summary>For every refill.</summary>
    public required TileDistribution TileDistributionGeneral { get; init; }

    /// <summary>The rules of moves, upgrades and collapses. A battle has a copy of its own, which lessons change.</summary>
    public required Board Rules
    {
        get;
        set
        {
            field = value;
            MinMatchLen = value.MinMatchLength;
        }
    }

    /// <summary>The configuration behind the rules.</summary>
    public required Data Data { get; init; }

    public GemFamily DefaultGemFamily => Rules.DefaultGemFamily;
    public required BoardClock Clock { get; init; }
    public required Random Random { get; init; }

    /// <summary>A swap may be followed by others that can be taken back.</summary>
    public bool SweepEnabled => Rules.AllowSweepMoves;

    public bool NonMatchEnabled => Rules.AllowNonmatchingMoves;
    public int MinMatchLen { get; private set; }

    /// <summary>Gems with a status from such a skill may still collapse.</summary>
    public IReadOnlyList<string> CollapsableSkillTypes => Rules.CollapsableSkillTypes ?? [];

    public static BoardConfig LoadForMission(Data data, Mission mission, BoardClock clock, Random random)
    {
        var rules = data.Board.ShallowClone();
        if (string.IsNullOrEmpty(mission.OverrideDefaultGemFamily)) rules.ResetDefaultFamily();
        else rules.OverrideDefaultGemFamily(data.GemFamilies[mission.OverrideDefaultGemFamily]);
        return new()
        {
            Rows = rules.Rows,
            Columns = rules.Columns,
            TileDistributionInitial = TileDistribution.FromPercentages(mission.AffinityPercentageInitial, random),
            TileDistributionGeneral = TileDistribution.FromPercentages(mission.AffinityPercentageGeneral, random),
            Rules = rules,
            Data = data,
            Clock = clock,
            Random = random,
        };
    }
}
