namespace QV.Config;

public partial class GuildLeaderboardRibbon : ILeaderboardRibbon;
