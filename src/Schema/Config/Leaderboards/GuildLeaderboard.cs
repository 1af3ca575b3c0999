namespace QV.Config;

public partial class GuildLeaderboard : ILeaderboard, IConfigSetup
{
    /// <inheritdoc cref="ILeaderboard.LeagueIds"/>
    public string[] GuildLeaderboardLeagueIds { get; private set; } = [];

    /// <inheritdoc cref="ILeaderboard.OtherTopLeaderboard"/>
    public GuildLeaderboard? TopLeaderboard { get; private set; }

    public GuildLeaderboardLeague? TopLeague => GuildLeaderboardLeagueIds is [var first, ..] ? Leagues![first] : null;

    public GuildLeaderboardLeague? BottomLeague => GuildLeaderboardLeagueIds is [.., var last] ? Leagues![last] : null;

    string[] ILeaderboard.LeagueIds => GuildLeaderboardLeagueIds;

    ILeaderboard? ILeaderboard.OtherTopLeaderboard => TopLeaderboard;

    public void Setup(Data data)
    {
        GuildLeaderboardLeagueIds = [.. (Leagues ?? []).OrderBy(static league => league.Value.DisplayOrder).Select(static league => league.Key)];
        TopLeaderboard = string.IsNullOrEmpty(TopLeaderboardId) ? null : data.GuildLeaderboards.GetValueOrDefault(TopLeaderboardId);
        data.SetupData(Leagues?.Values ?? []);
    }

    ILeaderboardLeague? ILeaderboard.FindLeague(string? id) => Leagues?.GetValueOrDefault(id ?? "");
}
