using QV.Protocol.Debug;

namespace QV;

public sealed class DebugLeaderboardsCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Leaderboards;

    protected override void SetupLayout()
    {
        AddCategoryButton("Leaderboards 👑");
        AddButton("Reset Leaderboard Progress", static () => new ResetLeaderboardProgressRequest(), showConfirmation: true);
        AddButton("Unclaim Leaderboard Rewards", static () => new UnclaimLeaderboardRewardsRequest());
        AddButton("DANGER: Unfreeze Leaderboards for Rewards", static () => new ClearShadowLeaderboardsRequest());
    }
}
