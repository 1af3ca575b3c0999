using QV.Profile;

namespace QV;

public sealed class GuildLeaderboardPositionInfoScale : StandingRowScale<GuildLeaderboardPositionInfo>
{
    protected override string? IdOf(GuildLeaderboardPositionInfo model) => model.GuildInfo?.GuildId;
}
