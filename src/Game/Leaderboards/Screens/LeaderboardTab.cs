namespace QV;

public enum LeaderboardTab
{
    /// <summary>The division of the player or the player's guild.</summary>
    OwnLeague,

    TopLeague,

    /// <summary>What each league offers.</summary>
    LeagueRewards,

    /// <summary>What the members of the player's guild have scored.</summary>
    Members,
}
