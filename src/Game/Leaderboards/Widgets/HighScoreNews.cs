namespace QV;

/// <summary>What leaderboard widgets announce after a battle against a raid boss.</summary>
public sealed class HighScoreNews
{
    /// <summary>Whether the last battle for a score brought a new record of all times. Set when its results are shown.</summary>
    public bool NewHighScore { get; set; }
}
