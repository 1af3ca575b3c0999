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

    /// <param name="league">Null hides the line.</param>
    /// <param name="position">Counted from 0.</param>
    public void Show(LocalizedString? league, LocalizedString? ribbon, int position, int total, long points)
    {
        LeagueText.Object.Active = league is not null;
        (LeagueText.Text, RibbonText.Text) = ($"{league}", $"{ribbon}");
        PositionText.Text = Util.Format("{0}/{1}", position + 1, total);
        PointsText.Text = Util.Format("{0:N0}", points);
    }
}
