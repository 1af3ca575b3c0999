using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if the player or guild has scored in this season.</summary>
public sealed class LeaderboardWidgetPlaceVisibility : StandingWidgetElement
{
    [Set] public bool Invert { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source) =>
        Object.Active = (widget.Leaderboard is { } leaderboard && StandingPlace.Find(leaderboard) is not null) != Invert;
}
