using QV.Config;

namespace QV.Profile;

public partial class GuildInfo
{
    private Data? _data;

    /// <summary>Whether there are requests to join that the signed-in player can accept.</summary>
    public bool ShowPendingJoinRequests =>
        _data is { GuildSettings: { } settings, Context.Player: { GuildBasicInfo: { } member, GuildInfo: { } guild } player }
        && guild.GuildId == GuildId && player.InboxGuildApplications is { Count: > 0 }
        && (member.MemberType == settings.GuildLeaderType || member.MemberType == settings.GuildCoLeaderType);

    public void Setup(Data data)
    {
        _data = data;
        foreach (var currency in Currencies.Values) currency.Setup(data);
    }
}
