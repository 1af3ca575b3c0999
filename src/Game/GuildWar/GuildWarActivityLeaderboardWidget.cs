using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows where the player's guild stands in a season of guild wars, and opens the season's standings.</summary>
public sealed class GuildWarActivityLeaderboardWidget : GuildLeaderboardWidget
{
    private string _activity = "";

    [Set, TemplateSymbol(TemplateSymbolType.GuildWarActivity)] public required string GuildWarActivityId { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _activity = view.Value(GuildWarActivityId);
        base.Setup(assetLoader, view, source);
    }

    protected override SceneModel ModelFor(ILeaderboard leaderboard) => GuildWarUtils.ModelForStandings(leaderboard.LeaderboardId, _activity);
}
