using Vantorial.Engine;

namespace QV;

public sealed class PresentLeaderboardButton : PresentPlaceButton
{
    [Set] public string LeaderboardId { get; set; } = "";

    protected override string SceneLocation => $"Leaderboard/{LeaderboardId}";
}
