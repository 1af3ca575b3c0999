namespace QV.Config;

public partial class GuildLeaderboardRibbon : ILeaderboardRibbon
{
    public bool HasRewards => MemberRewards is { Count: > 0 } || LeaderRewards is { Count: > 0 };
}
