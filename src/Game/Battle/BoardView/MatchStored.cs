/*
 * Takes a snapshot of a match that no longer follows the board. The constructor clones the gems
 * and picks the root among the clones; type and affinity are then read from the root, counts and
 * scores from the list. Queries about coordinates answer as if it covered none, and those for
 * groups or a position throw.
 */
using System.Numerics;
using QV.Config;

namespace QV;

/// <summary>A collapse match that is stored until the end of the move, when it charges the heroes again.</summary>
public sealed class MatchStored : IMatchInfo
{
    private readonly List<BoardGem> _gems;
    private readonly BoardGem _root;

    /// <param name="source">The match. Its gems are copied, since they can still change.</param>
    public MatchStored(IMatchInfo source)
    {
        _gems = source.InfoGetGems().ConvertAll(gem => gem.Clone());
        var upgrade = source.InfoGetUpgradeGem();
        // The root is searched by coordinate among the clones, so it is an element of the list and
        // not the source's own gem.
        _root = _gems.Find(gem => gem.Coord == upgrade?.Coord)
            ?? throw new ArgumentException("a stored match needs the gem that takes in the others", nameof(source));
    }

    public MatchType MatchType => MatchType.Stored;
    public GemType StoredType => _root.GemType;
    public MatchGroup? MatchGroup => null;
    public AffinityID PrimaryAffinity => StoredType.Affinity;
    public AffinityID SecondaryAffinity => StoredType.Affinity;

    public double PrimaryMatchValue
    {
        get => _gems.Sum(gem => gem.GemType.ComboScore);
        // Assigned values are dropped, since the getter sums the combo scores on each read.
        set { }
    }

    public double SecondaryMatchValue { get => 0; set { } }
    public int PrimaryMatchCount => _gems.Count;
    public int SecondaryMatchCount => 0;

    public int InfoGetMatchLength() => _gems.Count;
    public List<BoardGem> InfoGetGems() => _gems;
    public List<BoardGem> InfoGetSpecialGems() => [];

    /// <summary>
    /// Adds the scores of the power gems, so 2 and 3 give 5; without a positive sum the multiplier
    /// is the neutral 1.
    /// </summary>
    public float InfoGetCriticalMultiplier()
    {
        var sum = _gems.Where(gem => gem.IsPowerGem).Sum(gem => (float)gem.GemType.GemScore);
        return sum > 0 ? sum : 1;
    }

    public int InfoGetSequenceCount() => 0;
    public int InfoGetGeneration() => 0;
    public BoardGem? InfoGetUpgradeGem() => _root;
    public List<MatchGroup> InfoGetMatchGroups() => throw new NotSupportedException("a stored match lies on no board");
    public Vector3 InfoGetBoardPos() => throw new NotSupportedException("a stored match lies on no board");
    public IReadOnlyCollection<BoardCoord> InfoGetCoordinates() => [];
    public bool ContainsCoord(BoardCoord target) => false;
    public BoardGem? InfoGetBoardGem(BoardCoord target) => null;

    public override string ToString() => $"<MatchStored {string.Join(",\n", _gems)}>";
}
