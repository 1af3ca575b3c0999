using QV.Profile;

namespace QV;

public sealed class LeaderboardPositionInfoScale : StandingRowScale<LeaderboardPositionInfo>
{
    protected override string? IdOf(LeaderboardPositionInfo model) => model.Player?.GamerId;
}
