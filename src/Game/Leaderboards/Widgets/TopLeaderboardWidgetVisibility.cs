using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if there is a place on the linked leaderboard of the best.</summary>
public sealed class TopLeaderboardWidgetVisibility : StandingWidgetElement
{
    [Set] public bool Invert { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source) => Object.Active = widget.TopLeaderboard is not null != Invert;
}
