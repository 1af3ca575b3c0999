using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <inheritdoc/>
public class GuildLeaderboardWidget : StandingWidget
{
    [Set, TemplateSymbol(TemplateSymbolType.GuildLeaderboard)] public required string LeaderboardId { get; init; }

    protected override string LeaderboardSymbol => LeaderboardId;
    protected override Scene Destination => Scene.GuildLeaderboard;
}
