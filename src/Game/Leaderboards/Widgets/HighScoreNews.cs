namespace QV;

/// <summary>What leaderboard widgets announce after a battle against a raid boss.</summary>
public sealed class HighScoreNews
{
    /// <summary>Whether the last results that were shown had a new record of all times.</summary>
    public bool NewHighScore { get; set; }
}
