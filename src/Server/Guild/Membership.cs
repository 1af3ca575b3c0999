using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Manages the members of guilds. The guild's record is authoritative; <see cref="Refresh"/> copies it into a member's profile
/// whenever that is loaded, so that members learn of changes with their next response.
/// </summary>
public static class Membership
{
    /// <summary>The guild that the player is a member of, or null. Changes to it reach all members.</summary>
    public static Guild? FindGuild(this Player player) =>
        player.Profile.GuildBasicInfo is { } membership && player.Game.FindShared<Guild>(membership.GuildId) is { } guild && guild.Members.ContainsKey(player.Id) ? guild : null;

    public static Guild Create(Player leader, GuildInfo info)
    {
        var guild = leader.Game.AddShared(info.GuildId, new Guild { Info = info, Members = [] });
        guild.Add(leader, leader.Game.Config.GuildSettings.GuildLeaderType);
        return guild;
    }

    public static void Add(this Guild guild, Player player, GuildMemberType type)
    {
        var (settings, info) = (player.Game.Config.GuildSettings, guild.Info);
        if (player.FindGuild() is not null) throw new Refusal("the player is in a guild already");
        if (settings.MaxMemberCount > 0 && guild.Members.Count >= settings.MaxMemberCount) throw new Refusal(ErrorReason.Guild_NoRoomAvailable, "the guild is full");
        player.Profile.GuildBasicInfo = new(info.GuildId, player.Game.Time, info.Display, info.DisplayTag, type, info.GuildEmblemId, info.FrameAssetId);
        guild.Members[player.Id] = player.Card;
        guild.Applications.RemoveAll(application => application.Applicant.GamerId == player.Id);
        info.MemberCount = guild.Members.Count;
        Refresh(player);
    }

    /// <summary>Removes a member, who may be offline. The next in rank becomes the leader; a guild without members is deleted.</summary>
    public static void Remove(this Guild guild, Player player)
    {
        if (!guild.Members.Remove(player.Id, out var member)) return;
        var settings = player.Game.Config.GuildSettings;
        guild.Info.MemberCount = guild.Members.Count;
        if (guild.Members.Count == 0) player.Game.RemoveShared<Guild>(guild.Info.GuildId);
        else if (member.GuildBasicInfo!.MemberType == settings.GuildLeaderType)
            guild.Members.Values.Select(other => other.GuildBasicInfo!).OrderBy(info => info.MemberType).ThenBy(info => info.JoinTime).First().MemberType = settings.GuildLeaderType;
        ClearGuild(player);
    }

    /// <summary>Other members see the player's card as it is now.</summary>
    public static void UpdateCard(this Player player)
    {
        if (player.FindGuild() is { } guild) guild.Members[player.Id] = player.Card;
    }

    internal static void Refresh(Player player)
    {
        var profile = player.Profile;
        if (profile.GuildBasicInfo is null) return;
        if (player.FindGuild() is not { } guild)
        {
            ClearGuild(player);
            return;
        }
        var (settings, info, membership) = (player.Game.Config.GuildSettings, guild.Info, guild.Members[player.Id].GuildBasicInfo!);
        foreach (var (id, currency) in player.Game.Config.Currencies)
            if (currency.IsGuild && !info.Currencies.ContainsKey(id)) info.Currencies[id] = Balances.New(currency, currency.MaxValue, player.Game.Now);
        (membership.Display, membership.DisplayTag, membership.GuildEmblemId, membership.FrameAssetId) = (info.Display, info.DisplayTag, info.GuildEmblemId, info.FrameAssetId);
        (profile.GuildBasicInfo, profile.GuildInfo, profile.GuildMembers, profile.GuildChatMessages) = (membership, info, [.. guild.Members.Values], guild.Chat);
        profile.InboxGuildApplications = membership.MemberType == settings.GuildLeaderType || membership.MemberType == settings.GuildCoLeaderType ? guild.Applications : [];
    }

    private static void ClearGuild(Player player)
    {
        var profile = player.Profile;
        (profile.GuildBasicInfo, profile.GuildInfo, profile.GuildMembers, profile.GuildChatMessages, profile.InboxGuildApplications) = (null, null, [], [], []);
    }
}
