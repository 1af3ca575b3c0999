namespace QV.Config;

public partial class LeaderboardReward : ILeaderboardReward;
