namespace QV.Config;

public partial class Leaderboard : ILeaderboard, IConfigSetup
{
    private Data? _data;

    /// <inheritdoc cref="ILeaderboard.LeagueIds"/>
    public string[] LeaderboardLeagueIds { get; private set; } = [];

    /// <inheritdoc cref="ILeaderboard.OtherTopLeaderboard"/>
    public Leaderboard? TopLeaderboard { get; private set; }

    public LeaderboardLeague? TopLeague => LeaderboardLeagueIds is [var first, ..] ? Leagues![first] : null;

    /// <summary>The league in which all players start.</summary>
    public LeaderboardLeague? BottomLeague => LeaderboardLeagueIds is [.., var last] ? Leagues![last] : null;

    /// <summary>Whether the signed-in player has a place on this leaderboard.</summary>
    public bool InLeaderboardPlacement =>
        _data?.Context.Player?.Leaderboards?.GetValueOrDefault(LeaderboardId) is { YourPlacement: >= 0 } entry && entry.YourPlacement < entry.TotalPlayers;

    string[] ILeaderboard.LeagueIds => LeaderboardLeagueIds;

    ILeaderboard? ILeaderboard.OtherTopLeaderboard => TopLeaderboard;

    public void Setup(Data data)
    {
        _data = data;
        LeaderboardLeagueIds = [.. (Leagues ?? []).OrderBy(static league => league.Value.DisplayOrder).Select(static league => league.Key)];
        TopLeaderboard = string.IsNullOrEmpty(TopLeaderboardId) ? null : data.Leaderboards.GetValueOrDefault(TopLeaderboardId);
        data.SetupData(Leagues?.Values ?? []);
    }

    ILeaderboardLeague? ILeaderboard.FindLeague(string? id) => Leagues?.GetValueOrDefault(id ?? "");
}
