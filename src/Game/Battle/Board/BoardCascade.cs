namespace QV;

/// <summary>What follows a move, step by step: matches clear, the gems above them fall, new ones come, and may match again.</summary>
public sealed class BoardCascade(MatchBoard board)
{
    /// <summary>From this step on new gems avoid matches, so that every turn comes to an end.</summary>
    private const int CalmFrom = 25;

    /// <summary>A board that can't avoid them, say with gems of a single colour, rests as it is.</summary>
    private const int MostSteps = 50;

    /// <summary>Matches of the player's moves wait to be cleared.</summary>
    private bool _isPending;

    public BoardMatcher Matcher { get; } = new(board);
    public int Generation { get; private set; }

    /// <summary>Returns the matches of the move that was just made, with those of earlier moves that are not cleared yet.</summary>
    /// <param name="teamUp">The tiles of two power gems that were swapped with each other.</param>
    public List<IMatchInfo> Begin(IReadOnlySet<BoardCoord>? teamUp = null)
    {
        Generation = 0;
        if (!_isPending) Matcher.Reset(clearComboCount: true);
        _isPending = true;
        Matcher.PerformMatch(0, markUpgrades: true);
        if (teamUp is not null) Matcher.PerformTeamUpMatch(teamUp.First(), teamUp.Last(), 0);
        return Matcher.GetMatches(0, RouteType.Manhattan, null);
    }

    /// <summary>Takes the matched gems off the board; one of each match may become a better gem.</summary>
    /// <returns>The gems that were upgraded.</returns>
    public List<BoardGem> Clear(IReadOnlyList<IMatchInfo> matches)
    {
        _isPending = false;
        var upgrades = new Dictionary<MatchGroup, BoardGem>();
        foreach (var match in matches)
        {
            if (match is MatchGroup group && group.FirstGem(gem => gem.WillUpgrade) is { } gem) upgrades.Add(group, gem);
            board.ClearMatch(match);
        }
        board.UpgradeSlurpGemsForMatches(upgrades, allowDowngrade: false);
        return [.. upgrades.Values];
    }

    /// <returns>Where gems fall from and to; first those that were there, then the new ones.</returns>
    public (List<LineSegment<BoardCoord>> Falls, List<LineSegment<BoardCoord>> New) Refill()
    {
        var falls = board.DropTiles();
        return (falls, board.FillBoardWithMatchAllowance(null, Generation + 1 < CalmFrom ? int.MaxValue : 0));
    }

    /// <returns>The matches that the fallen gems make; none when the board has come to rest.</returns>
    public List<IMatchInfo> Next()
    {
        Generation++;
        Matcher.Reset(clearComboCount: false);
        return Generation < MostSteps && Matcher.PerformMatch(Generation, markUpgrades: true) > 0
            ? Matcher.GetMatches(Generation, RouteType.Manhattan, null)
            : [];
    }
}
