using Vantorial.Engine;

namespace QV;

/// <summary>Lets the text beside it describe the widget's leaderboard.</summary>
public sealed class LeaderboardWidgetText : StandingWidgetElement
{
    /// <summary>Whether it describes the linked leaderboard of the best.</summary>
    [Set] public bool IsTop { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source) =>
        TextFor(widget).LeaderboardId = (IsTop ? widget.TopLeaderboard : widget.Leaderboard)?.LeaderboardId ?? "";

    private StandingText TextFor(StandingWidget widget) => Object.Get<StandingText>().Live()
        ?? (widget is LeaderboardWidget ? Object.Add<LeaderboardText>() : Object.Add<GuildLeaderboardText>());
}
