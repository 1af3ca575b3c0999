namespace QV.Config;

public partial class LeaderboardRibbon : ILeaderboardRibbon
{
    public bool HasRewards => Rewards is { Count: > 0 };
}
