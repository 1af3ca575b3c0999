using QV.Config;

namespace QV;

/// <summary>The configuration of one battle's board: size, rules, gems, clock and random numbers.</summary>
public sealed class BoardConfig
{
    /// <summary>The view may lower the number before the board is created.</summary>
    public required int Rows { get; set; }

    public required int Columns { get; init; }

    /// <summary>The gem frequencies of the first fill.</summary>
    public required TileDistribution TileDistributionInitial { get; init; }

    /// <summary>The gem frequencies of refills.</summary>
    public required TileDistribution TileDistributionGeneral { get; init; }

    /// <summary>The rules of moves, upgrades and collapses. Each battle has its own copy, since tutorials change it.</summary>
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

    /// <summary>Whether a held gem can be swapped along several tiles, and back again.</summary>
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
