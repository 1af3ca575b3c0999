using Vantorial.Engine;

namespace QV;

/// <summary>Lets the text beside it describe the widget's leaderboard.</summary>
public sealed class LeaderboardWidgetText : StandingWidgetElement
{
    /// <summary>Whether it describes the linked leaderboard of the best.</summary>
    [Set] public bool IsTop { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source) =>
        Object.Need<StandingText>().LeaderboardId = (IsTop ? widget.TopLeaderboard : widget.Leaderboard)?.LeaderboardId ?? "";
}
