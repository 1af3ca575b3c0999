namespace QV.Protocol.Leaderboard;

/// <summary>A page of a division, with players or guilds by their position from 0.</summary>
public interface ILeaderboardPage<TRow>
{
    string League { get; }
    int Division { get; }
    int Total { get; }

    /// <summary>-1 if nobody was asked for, or has no place.</summary>
    int RequestedPosition { get; }

    OrderedMap<int, TRow> Positions { get; }

    /// <summary>Null if there is no earlier page.</summary>
    string? PrevPageId { get; }
    string? NextPageId { get; }

    /// <summary>The range of positions on the page; -1 if it is empty.</summary>
    int PositionMin { get; }
    int PositionMax { get; }

    /// <summary>Calculates the range once. Call it as soon as the page has arrived.</summary>
    void Parse();
}
