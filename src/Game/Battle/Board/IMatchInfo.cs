using System.Numerics;
using QV.Config;

namespace QV;

public enum MatchType
{
    Group = 0,
    TeamUp = 1,
    CriticalStrike = 2,

    /// <summary>The gems that the view of the board owns.</summary>
    Stored = 3,
}

/// <summary>The public data of a match, for scoring, charging skills and display.</summary>
public interface IMatchInfo
{
    MatchType MatchType { get; }

    /// <summary>Null for a match of several parts.</summary>
    MatchGroup? MatchGroup { get; }

    AffinityID PrimaryAffinity { get; }
    AffinityID SecondaryAffinity { get; }

    /// <summary>The score of the match.</summary>
    double PrimaryMatchValue { get; set; }

    double SecondaryMatchValue { get; set; }

    /// <summary>Returns the number of gems of an affinity, including the bonus of power gems.</summary>
    int PrimaryMatchCount { get; }

    int SecondaryMatchCount { get; }

    int InfoGetMatchLength();
    List<BoardGem> InfoGetGems();

    /// <summary>The power gems.</summary>
    List<BoardGem> InfoGetSpecialGems();

    float InfoGetCriticalMultiplier();

    /// <summary>Numbers all matches of a turn.</summary>
    int InfoGetSequenceCount();

    /// <summary>The step of the cascade, from 0 for the player's own move.</summary>
    int InfoGetGeneration();

    BoardGem? InfoGetUpgradeGem();
    List<MatchGroup> InfoGetMatchGroups();

    /// <summary>Returns the position in tiles, relative to the middle of the lower left one.</summary>
    Vector3 InfoGetBoardPos();

    IReadOnlyCollection<BoardCoord> InfoGetCoordinates();
    bool ContainsCoord(BoardCoord target);
    BoardGem? InfoGetBoardGem(BoardCoord target);
}
