using System.Numerics;
using QV.Config;

namespace QV;

public enum MatchType
{
    Group = 0,
    TeamUp = 1,
    CriticalStrike = 2,

    /// <summary>Gems that the view of the board keeps itself.</summary>
    Stored = 3,
}

/// <summary>A match, as the rest of the battle sees it: it is scored, charges skills, and is shown.</summary>
public interface IMatchInfo
{
    MatchType MatchType { get; }

    /// <summary>Null for a match of several parts.</summary>
    MatchGroup? MatchGroup { get; }

    AffinityID PrimaryAffinity { get; }
    AffinityID SecondaryAffinity { get; }

    /// <summary>What the scoring of the battle made of it.</summary>
    double PrimaryMatchValue { get; set; }

    double SecondaryMatchValue { get; set; }

    /// <summary>The gems of that affinity, with what power gems add.</summary>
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

    /// <summary>In tiles, from the middle of the lower left one.</summary>
    Vector3 InfoGetBoardPos();

    IReadOnlyCollection<BoardCoord> InfoGetCoordinates();
    bool ContainsCoord(BoardCoord target);
    BoardGem? InfoGetBoardGem(BoardCoord target);
}
