using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells in which league the player or guild is, and how to rise. As high as its text.</summary>
public sealed class LeagueExplanation : Component
{
    [Set] public required Label Label { get; init; }

    /// <summary>The height without the text.</summary>
    [Set] public float Margin { get; init; } = 20;

    [Set] public float SmallestHeight { get; init; }

    /// <param name="leagueId">Null without a place.</param>
    public void Show(ILeaderboard leaderboard, string? leagueId, int divisionId)
    {
        var ids = leaderboard.LeagueIds;
        var index = Array.IndexOf(ids, leagueId);
        if (index < 0) Label.Text = $"{leaderboard.NoLeagueText}";
        else
        {
            var text = index == 0 ? leaderboard.TopLeagueText : index == ids.Length - 1 ? leaderboard.BottomLeagueText : leaderboard.MiddleLeagueText;
            Label.Text = WordedText.Fill($"{text}", "", Name(index), divisionId, Name(Math.Max(0, index - 1)), Name(Math.Min(ids.Length - 1, index + 1)));
        }
        var height = Label.GetPreferredSize(Label.Rect.Width).Y;
        Object.Rect.SetSize(Axis.Vertical, MathF.Max(SmallestHeight, MathF.Ceiling(height) + Margin));

        string Name(int place) => $"{leaderboard.FindLeague(ids[place])!.Display}";
    }
}
