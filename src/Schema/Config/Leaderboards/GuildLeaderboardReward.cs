namespace QV.Config;

public partial class GuildLeaderboardReward : ILeaderboardReward;
