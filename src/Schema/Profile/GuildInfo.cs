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
        && (member.MemberType == settings.GuildLeaderType || member.MemberType == settings.GuildCoLeaderType);

    public void Setup(Data data)
    {
        _data = data;
        foreach (var currency in Currencies.Values) currency.Setup(data);
    }
}
