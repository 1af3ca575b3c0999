using System.Collections;
using QV.Profile;
using QV.Protocol.Leaderboard;

namespace QV;

/// <summary>The leaderboard of guilds, seen from one of them.</summary>
public sealed class GuildLeaderboardSceneModel : StandingsSceneModel
{
    private readonly Config.GuildLeaderboard _leaderboard;
    private ThriftServer.Response<GuildLeaderboardFetchMembersResponse>? _membersResponse;

    /// <summary>Empty without a guild.</summary>
    public string GuildId { get; private set; } = "";

    /// <summary>Set by screens of a guild war, whose end is counted down then.</summary>
    public string GuildWarActivityId { get; set; } = "";

    public GuildLeaderboardDataSource? YourGuildLeagueDataSource { get; private set; }
    public GuildLeaderboardDataSource? TopLeagueDataSource { get; private set; }

    /// <summary>What the members of the player's guild have scored, from the best. Null until it is fetched.</summary>
    public List<LeaderboardPositionInfo>? Members { get; private set; }

    /// <summary>Whether there is only one list, so that it needs no league's name.</summary>
    public bool IsSingleLeague { get; }

    private GuildLeaderboardSceneModel(Config.GuildLeaderboard leaderboard, string guildId) : base(Scene.GuildLeaderboard, "GUILDLEADERBOARD", leaderboard)
    {
        _leaderboard = leaderboard;
        IsSingleLeague = leaderboard.TopLeaderboard is null && leaderboard.GuildLeaderboardLeagueIds.Length == 1;
        View(guildId);
    }

    public static string OwnGuildId => ProfileManager.Player is { InGuild: true } player ? player.GuildBasicInfo!.GuildId : "";

    /// <param name="guildId">Null without a guild.</param>
    public static GuildLeaderboardSceneModel LeaderboardByGuild(string leaderboardId, string? guildId) =>
        new(ConfigManager.Data.GuildLeaderboards[leaderboardId], guildId ?? "");

    [Place("GuildLeaderboard")]
    public static SceneModel? Open(string id) => ConfigManager.Data.GuildLeaderboards.ContainsKey(id) ? LeaderboardByGuild(id, OwnGuildId) : null;

    /// <summary>Starts anew if it was seen from another guild.</summary>
    public void UpdateWithGuildId(string guildId)
    {
        if (guildId == GuildId) return;
        (SelectedModeIndex, Members, _membersResponse) = (0, null, null);
        Modes.Clear();
        ForgetVerticalPositions();
        View(guildId);
    }

    /// <summary>Fetches the scores of the members, once.</summary>
    public IEnumerator FetchMembers()
    {
        if (Members is not null) yield break;
        _membersResponse ??= ThriftServer.Instance.Send(new GuildLeaderboardFetchMembersRequest(Leaderboard.LeaderboardId, OwnGuildId));
        while (!_membersResponse.Done) yield return null;
        Members = [.. (_membersResponse.Payload?.Positions ?? []).OrderBy(static row => row.Key).Select(static row => row.Value)];
    }

    protected override StandingsSceneModel CreateSuccessor() =>
        new GuildLeaderboardSceneModel(ConfigManager.Data.GuildLeaderboards[Leaderboard.LeaderboardId], GuildId) { GuildWarActivityId = GuildWarActivityId };

    private void View(string guildId)
    {
        GuildId = guildId;
        TopLeagueDataSource = FindTopLeague(_leaderboard, guildId);
        YourGuildLeagueDataSource = guildId == "" || (IsSingleLeague && TopLeagueDataSource is not null)
            ? null : GuildLeaderboardDataSource.SourceByGuild(_leaderboard.LeaderboardId, guildId);
        if (YourGuildLeagueDataSource is not null) Modes.Add(LeaderboardTab.OwnLeague);
        if (TopLeagueDataSource is not null) Modes.Add(LeaderboardTab.TopLeague);
        if (OwnGuildId != "") Modes.Add(LeaderboardTab.Members);
    }

    private static GuildLeaderboardDataSource? FindTopLeague(Config.GuildLeaderboard leaderboard, string guildId)
    {
        var other = leaderboard.TopLeaderboard;
        var top = other?.TopLeague ?? leaderboard.Leagues!.GetValueOrDefault(leaderboard.TopLeagueId ?? "");
        if (top is null) return null;
        var id = top.LeaderboardId;
        var info = guildId != "" && guildId == OwnGuildId ? GuildLeaderboardUtils.GetLeaderboardInfo(id, ProfileManager.Player, ConfigManager.Data) : default;
        var isInTopLeague = info.ProfileLeaderboard is not null && info.League == top;
        // The own tab shows it already.
        if (other is null && isInTopLeague) return null;
        if (guildId != "" && guildId != OwnGuildId) return null;
        return isInTopLeague && GuildLeaderboardUtils.PlacedInLeaderboard(id, ProfileManager.Player)
            ? GuildLeaderboardDataSource.SourceByGuild(id, guildId) : GuildLeaderboardDataSource.SourceByLeaderboard(id, top.LeaderboardLeagueId);
    }
}
