using System.Numerics;
using QV.Config;

namespace QV;

/// <summary>A match of gems that are not adjacent.</summary>
public sealed class MatchDisjointed(int sequence, List<BoardGem> matchTiles, int generation)
{
    public int Sequence { get; } = sequence;
    public int Generation { get; } = generation;
    public List<BoardGem> Gems { get; } = matchTiles;
    public HashSet<BoardCoord> Coordinates { get; } = [.. matchTiles.Select(gem => gem.Coord)];

    public List<BoardGem> GetSpecialGems() => Gems.FindAll(gem => gem.IsPowerGem);
    public List<BoardGem> GetUnlockedTiles() => Gems.FindAll(gem => !gem.Locked);
}

/// <summary>Two power gems that were swapped with each other, and every gem of their affinities on the board.</summary>
public sealed class MatchTeamUp : IMatchInfo
{
    private readonly MatchBoard _board;

    public MatchDisjointed MatchData { get; }
    public BoardGem TeamA { get; }
    public BoardGem TeamB { get; }
    public double PrimaryMatchValue { get; set; }
    public double SecondaryMatchValue { get; set; }

    /// <param name="matchTiles">The two power gems first.</param>
    public MatchTeamUp(MatchBoard board, int sequence, List<BoardGem> matchTiles, int generation)
    {
        _board = board;
        (TeamA, TeamB) = (matchTiles[0], matchTiles[1]);
        MatchData = new(sequence, matchTiles[2..], generation);
    }

    public MatchType MatchType => MatchType.TeamUp;
    public MatchGroup? MatchGroup => null;
    public AffinityID PrimaryAffinity => TeamA.Affinity;
    public AffinityID SecondaryAffinity => TeamB.Affinity;
    public int PrimaryMatchCount => CountOf(PrimaryAffinity);
    public int SecondaryMatchCount => CountOf(SecondaryAffinity);

    public int InfoGetMatchLength() => MatchData.Gems.Count;
    public List<BoardGem> InfoGetGems() => MatchData.GetUnlockedTiles();
    public List<BoardGem> InfoGetSpecialGems() => [TeamA, TeamB];
    public float InfoGetCriticalMultiplier() => 1;
    public int InfoGetSequenceCount() => MatchData.Sequence;
    public int InfoGetGeneration() => MatchData.Generation;
    public BoardGem? InfoGetUpgradeGem() => null;

    /// <summary>Returns one group for each gem.</summary>
    public List<MatchGroup> InfoGetMatchGroups() => [.. MatchData.Gems.Select(gem => new MatchGroup(_board, new MatchLine(gem, gem.Coord)))];

    public Vector3 InfoGetBoardPos() => MatchData.Gems[0].Coord.ToVector3(0);
    public IReadOnlyCollection<BoardCoord> InfoGetCoordinates() => MatchData.Coordinates;
    public bool ContainsCoord(BoardCoord target) => MatchData.Coordinates.Contains(target) || target == TeamA.Coord || target == TeamB.Coord;

    public BoardGem? InfoGetBoardGem(BoardCoord target) =>
        MatchData.Gems.Find(gem => gem.Coord == target) ?? (TeamA.Coord == target ? TeamA : TeamB.Coord == target ? TeamB : null);

    private int CountOf(AffinityID affinity) => 1 + MatchData.Gems.Where(gem => gem.Affinity == affinity).Sum(gem => gem.GemType.ComboScore + 1);
}
