namespace QV.Config;

/// <summary>A leaderboard of players or of guilds.</summary>
public interface ILeaderboard
{
    string LeaderboardId { get; }
    List<string> EventIds { get; }
    EventPhases EventPhases { get; }
    string PointCurrencyId { get; }
    LocalizedString Display { get; }
    LocalizedString? TopLeagueText { get; }
    LocalizedString? MiddleLeagueText { get; }
    LocalizedString? BottomLeagueText { get; }
    LocalizedString? NoLeagueText { get; }
    LocalizedString PreviewText { get; }
    LocalizedString RecapText { get; }
    LocalizedString JoinText { get; }
    string? LeagueTopRewardBannerAssetId { get; }
    string? TopLeagueId { get; }
    int TopN { get; }

    /// <summary>The ids of the leagues, from the top league to the bottom league.</summary>
    string[] LeagueIds { get; }

    ILeaderboardLeague? FindLeague(string? id);

    /// <summary>Another leaderboard whose top league is shown as the top league of this one.</summary>
    ILeaderboard? OtherTopLeaderboard { get; }
}
