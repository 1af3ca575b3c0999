namespace QV.Protocol.Leaderboard;

public partial class GuildLeaderboardFetchResponse
{
    public bool Parsed { get; private set; }

    /// <summary>The positions that the page holds; -1 when it is empty.</summary>
    public int PositionMin { get; private set; }
    public int PositionMax { get; private set; }

    public void Parse()
    {
        if (Parsed) return;
        (PositionMin, PositionMax) = Positions.Count == 0 ? (-1, -1) : (Positions.Keys.Min(), Positions.Keys.Max());
        Parsed = true;
    }
}
