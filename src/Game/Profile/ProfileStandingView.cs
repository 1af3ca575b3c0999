using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A placement on a leaderboard.</summary>
public sealed class ProfileStandingView : Component
{
    [Set] public required Label LeagueText { get; init; }
    [Set] public required Label RibbonText { get; init; }
    [Set] public required Label PositionText { get; init; }
    [Set] public required Label PointsText { get; init; }

    /// <param name="position">Counted from 0.</param>
    /// <param name="isNamed">Whether to name the league. Leaderboards with a single one don't need it.</param>
    public void Show(ILeaderboardLeague? league, int position, int total, long points, bool isNamed)
    {
        LeagueText.Object.Active = isNamed && league is not null;
        (LeagueText.Text, RibbonText.Text) = ($"{league?.Display}", $"{league?.RibbonAt(position)?.Display}");
        if (league is not null)
            foreach (var element in Object.GetAllBelow<LeaderboardLeagueElement>(inactiveToo: true)) element.Setup(league, this);
        PositionText.Text = Util.Format("{0}/{1}", position + 1, total);
        PointsText.Text = Util.Format("{0:N0}", points);
    }
}
