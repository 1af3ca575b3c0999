using QV.Config;

namespace QV.Profile;

public partial class GuildInfo
{
    private Data? _data;

    /// <summary>The number of requests to join the signed-in player's guild.</summary>
    public int PendingJoinRequestsCount => _data?.Context.Player is { InGuild: true } player ? player.InboxGuildApplications?.Count ?? 0 : 0;

    /// <summary>Whether there are requests to join that the signed-in player can accept.</summary>
    public bool ShowPendingJoinRequests =>
        _data is { GuildSettings: { } settings, Context.Player: { GuildBasicInfo: { } member, GuildInfo: { } guild } }
        && guild.GuildId == GuildId && PendingJoinRequestsCount > 0
        && GuildUtils.IsOfficer(settings, member.MemberType);

    /// <summary>Returns a copy to edit or to show differently. Its standings and balances are those of the original.</summary>
    public GuildInfo CopySelf() =>
        new(GuildId, CreateTime, Display, DisplayTag, Description, JoinType, MemberCount, LocationId, GuildEmblemId, FrameAssetId,
            new(GuildLeaderboards), new(Currencies))
        {
            Announcement = Announcement,
            ProvisionalGuildLeaderboardPlacements = ProvisionalGuildLeaderboardPlacements is { } placements ? new(placements) : null,
            _data = _data,
        };

    /// <summary>Returns the membership of a player in this guild. Values that are null are taken from the guild.</summary>
    public GuildBasicInfo ToBasicInfo(string? guildId, string? display, string? displayTag, string? frameAssetId, string? guildEmblemId,
        DateTimeUTC? joinTime, GuildMemberType memberType) =>
        new(guildId ?? GuildId, joinTime ?? CreateTime, display ?? Display, displayTag ?? DisplayTag, memberType, guildEmblemId ?? GuildEmblemId,
            frameAssetId ?? FrameAssetId);

    /// <summary>The guild's score in the season of a guild war; 0 without a placement.</summary>
    public long GetGuildWarLeaderboardScore(Data data, string guildWarActivityId) =>
        GuildLeaderboards.GetValueOrDefault(data.GuildWarActivities[guildWarActivityId].GuildLeaderboardId)?.YourGuildScore ?? 0;

    public void Setup(Data data)
    {
        _data = data;
        foreach (var currency in Currencies.Values) currency.Setup(data);
    }
}
