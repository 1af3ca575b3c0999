using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if the score on the widget's leaderboard is higher than that on another one.</summary>
public sealed class LeaderboardWidgetScoreCompareVisibility : StandingWidgetElement
{
    /// <summary>An id, or a symbol for it.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Leaderboard)] public required string ComparingLeaderboardId { get; init; }

    /// <summary>Whether to show the object if the score is not higher.</summary>
    [Set] public bool Invert { get; init; }

    /// <summary>Whether to show the object only if the last battle was a new record.</summary>
    [Set] public bool CheckNew { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source)
    {
        var own = widget.Leaderboard is { } leaderboard ? StandingPlace.Find(leaderboard) : null;
        var other = StandingPlace.FindLeaderboard(view.Value(ComparingLeaderboardId)) is { } compared ? StandingPlace.Find(compared) : null;
        Object.Active = own is not null && other is not null && own.Value.Score > other.Value.Score != Invert
            && (!CheckNew || World.Service<HighScoreNews>().NewHighScore);
    }
}
