namespace QV.Protocol.Leaderboard;

public partial class LeaderboardFetchResponse
{
    public bool Parsed { get; private set; }

    /// <summary>The range of positions on the page; -1 if it is empty.</summary>
    public int PositionMin { get; private set; }
    public int PositionMax { get; private set; }

    public void Parse()
    {
        if (Parsed) return;
        (PositionMin, PositionMax) = Positions.Count == 0 ? (-1, -1) : (Positions.Keys.Min(), Positions.Keys.Max());
        Parsed = true;
    }
}
