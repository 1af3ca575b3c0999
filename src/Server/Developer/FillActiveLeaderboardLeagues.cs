using QV.Protocol.Debug;

namespace QV.Server;

public sealed class FillActiveLeaderboardLeagues : FillActiveLeaderboards<FillActiveLeaderboardLeaguesRequest, FillActiveLeaderboardLeaguesResponse>;
