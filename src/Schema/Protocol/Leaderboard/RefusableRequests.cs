namespace QV.Protocol.Leaderboard;

// Another release may have removed the leaderboard, and guilds can be gone.
public partial class LeaderboardFetchGamerRequest : IRefusable;
public partial class LeaderboardFetchPageRequest : IRefusable;
public partial class GuildLeaderboardFetchGuildRequest : IRefusable;
public partial class GuildLeaderboardFetchPageRequest : IRefusable;
public partial class GuildLeaderboardFetchMembersRequest : IRefusable;
