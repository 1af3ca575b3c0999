using Vantorial.Engine;

namespace QV;

/// <summary>Lists the best of the division.</summary>
public sealed class LeaderboardWidgetTopPositionInfo : StandingWidgetElement
{
    private readonly List<SceneObject> _rows = [];

    /// <summary>The template of a row.</summary>
    [Set] public required string RowTemplate { get; init; }

    [Set] public required int Count { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source)
    {
        Recycle();
        if (widget.Leaderboard is not { } leaderboard || ProfileManager.Player is not { } player) return;
        var place = StandingPlace.Find(leaderboard);
        var (id, league, division) = (leaderboard.LeaderboardId, place?.League ?? leaderboard.FindLeague(leaderboard.TopLeagueId), place?.Division ?? 0);
        var leagueId = league?.LeaderboardLeagueId ?? "";
        if (leaderboard is Config.Leaderboard) Add(player.LeaderboardTopN?.GetValueOrDefault(new(id, leagueId, division)) ?? []);
        else Add(player.GuildLeaderboardTopN?.GetValueOrDefault(new(id, leagueId, division)) ?? []);

        void Add<T>(List<T> best) where T : class
        {
            foreach (var (position, info) in best.Take(Count).Index())
            {
                var row = Object.Make(RowTemplate);
                _rows.Add(row);
                var rowView = row.Need<StandingRowView<T>>();
                (rowView.Leaderboard, rowView.League, rowView.Position) = (leaderboard, league, position);
                rowView.Setup(info, null, []);
            }
        }
    }

    public override void Recycle()
    {
        foreach (var row in _rows) row.Destroy();
        _rows.Clear();
    }
}
