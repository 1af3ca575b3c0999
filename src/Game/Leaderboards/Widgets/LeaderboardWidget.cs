using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <inheritdoc/>
public sealed class LeaderboardWidget : StandingWidget
{
    [Set, TemplateSymbol(TemplateSymbolType.Leaderboard)] public required string LeaderboardId { get; init; }

    protected override string LeaderboardSymbol => LeaderboardId;
    protected override Scene Destination => Scene.Leaderboard;
    protected override string AnalyticsName => "leaderboardwidget";
}
