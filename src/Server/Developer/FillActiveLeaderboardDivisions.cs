using QV.Protocol.Debug;

namespace QV.Server;

public sealed class FillActiveLeaderboardDivisions : FillActiveLeaderboards<FillActiveLeaderboardDivisionsRequest, FillActiveLeaderboardDivisionsResponse>;
