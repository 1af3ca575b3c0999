using QV.AnalyticsEvents;
using QV.Config;
using QV.Profile;
using QV.Wire;

namespace QV;

public sealed partial class TallixAnalytics
{
    public override void GuildCreate(GuildInfo guildInfo) =>
        LogEvent(new GuildCreate { Guildname = Sanitize(guildInfo.Display), Guilddesc = Sanitize(guildInfo.Description) }, guildInfo);

    public override void GuildEdit(GuildInfo guildInfo, GuildInfo guildInfoBefore) => LogEvent(
        new GuildEdit
        {
            Guildname = Sanitize(guildInfo.Display), Guilddesc = Sanitize(guildInfo.Description),
            Details = GuildEditDiffs(guildInfo, guildInfoBefore)
        }, guildInfo);

    public override void GuildMemberCountChange(GuildInfo guildInfo, int previousCount, int newCount) =>
        LogEvent(new GuildMemberCountChange { Initialqty = previousCount, Finalqty = newCount }, guildInfo);

    public override void GuildApply(GuildInfo guildInfo) => LogEvent(new GuildApply(), guildInfo);

    public override void GuildAccept(GuildInfo guildInfo, string targetGamerId, string fromScene) =>
        LogEvent(new GuildAccept { Id = targetGamerId, Details = fromScene }, guildInfo);

    public override void GuildAutoAccept(GuildInfo guildInfo) => LogEvent(new GuildAutoAccept(), guildInfo);

    public override void GuildReject(GuildInfo guildInfo, string targetGamerId, string fromScene) =>
        LogEvent(new GuildReject { Id = targetGamerId, Details = fromScene }, guildInfo);

    public override void GuildRejectAll(GuildInfo guildInfo, List<InboxGuildInvite> invites, string fromScene)
    {
        foreach (var invite in invites ?? []) GuildReject(guildInfo, invite.Inviter.GamerId, fromScene);
    }

    public override void GuildAutoReject(GuildInfo guildInfo) => LogEvent(new GuildAutoReject(), guildInfo);

    public override void GuildInviteAccept(GuildInfo guildInfo, bool joinSuccessful, string fromScene) =>
        LogEvent(new GuildInviteAccept { Details = fromScene, Finalqty = joinSuccessful ? 1 : 0 }, guildInfo);

    public override void GuildInviteReject(GuildInfo guildInfo, string fromScene) => LogEvent(new GuildInviteReject { Details = fromScene }, guildInfo);

    public override void GuildInviteSend(GuildInfo guildInfo, string targetGamerId, string fromScene) =>
        LogEvent(new GuildInviteSend { Id = targetGamerId, Details = fromScene }, guildInfo);

    public override void GuildLeave(GuildInfo guildInfo) => LogEvent(new GuildLeave(), guildInfo);

    public override void GuildPromote(GuildInfo guildInfo, string targetGamerId, GuildMemberType fromMemberType,
        GuildMemberType toMemberType, string fromScene) =>
        LogEvent(new GuildPromote { Id = targetGamerId, Details = fromScene, Initialtype = $"{fromMemberType}", Finaltype = $"{toMemberType}" }, guildInfo);

    public override void GuildDemote(GuildInfo guildInfo, string targetGamerId, GuildMemberType fromMemberType,
        GuildMemberType toMemberType, string fromScene) =>
        LogEvent(new GuildDemote { Id = targetGamerId, Details = fromScene, Initialtype = $"{fromMemberType}", Finaltype = $"{toMemberType}" }, guildInfo);

    public override void GuildKick(GuildInfo guildInfo, string targetGamerId, string fromScene) =>
        LogEvent(new GuildKick { Id = targetGamerId, Details = fromScene }, guildInfo);

    public override void GuildMessage(GuildInfo guildInfo, string messageGuid) => LogEvent(new GuildMessage { Iid = messageGuid }, guildInfo);

    public override void GuildSearch(string searchString, GuildInfo? guildInfo)
    {
        if (guildInfo is null) LogEvent(new GuildSearchNotFound { Details = Sanitize(searchString) });
        else LogEvent(new GuildSearchFound { Id = guildInfo.GuildId, Details = Sanitize(searchString) }, guildInfo);
    }

    public override void GuildMissionSend(GuildInfo guildInfo, string targetGamerId, Analytics.MissionType missionType, string missionId)
    {
        if (missionType == Analytics.MissionType.BattleMission && Data.Missions.GetValueOrDefault(missionId) is { } mission)
        {
            var parent = AddMissionDimensions(mission);
            LogEvent(new GuildBattleMissionSend
            {
                Id = guildInfo.GuildId, Itmid = missionId, Itmtyp = $"{missionType}", Parid = parent.ParentId,
                Partp = parent.ParentType
            }, guildInfo);
        }
        else LogEvent(new GuildAllyMissionSend { Id = guildInfo.GuildId, Itmid = missionId, Itmtyp = $"{missionType}" }, guildInfo);
    }

    public override void GuildNavigation(GuildInfo? guildInfo, string fromScreenName, string? fromInfo, string toScreenName, string? toInfo,
        string? fromTuid, string? toTuid)
    {
        // Unlike in other events about navigation, "_tuid" also follows an empty info.
        static string? Info(string? info, string? tuid) => string.IsNullOrEmpty(tuid) ? info : $"{info}_tuid";
        var press = new GuildButtonPress
        {
            Details = Pair(fromScreenName, Info(fromInfo, fromTuid)),
            Reason = Pair(toScreenName, Info(toInfo, toTuid)),
            Tuid = fromTuid ?? "",
            Tuid2 = toTuid ?? "",
        };
        if (guildInfo is null) LogEvent(press);
        else LogEvent(press, guildInfo);
    }

    public override void GuildGiftSendAutomatic(GuildInfo guildInfo, IReadOnlyDictionary<string, long> playerGifts)
    {
        var instance = $"{Guid.NewGuid()}";
        foreach (var (gift, amount) in playerGifts) LogEvent(new GuildGiftSendAutomatic { Iid = instance, Itmid = gift, Itmqty = amount }, guildInfo);
    }

    public override void GuildGiftSend(GuildInfo guildInfo, string giftId, IReadOnlyDictionary<string, int> recipients)
    {
        foreach (var (recipient, count) in recipients) LogEvent(new GuildGiftSend { Id = recipient, Itmid = giftId, Itmqty = count }, guildInfo);
    }

    /// <summary>Adds the members that all events about guilds have.</summary>
    private void LogEvent(Record record, GuildInfo guild)
    {
        var settings = Data.GuildSettings;
        record["Guildleader"] = Me?.GuildBasicInfo is { } mine && mine.GuildId == guild.GuildId && mine.MemberType == settings.GuildLeaderType ? MyId : "";
        record["Guildmembers"] = (long)guild.MemberCount;
        record["Guildmembersmax"] = (long)settings.MaxMemberCount;
        record["Guildcreatedts"] = guild.CreateTime.ToDateTime().UnixSeconds;
        record["Guildtag"] = guild.DisplayTag;
        record["Guildlocation"] = Data.Locations.GetValueOrDefault(guild.LocationId)?.AnalyticsLabel ?? "";
        record["Guildjointype"] = $"{guild.JoinType}";
        LogEvent(record);
    }

    private static string GuildEditDiffs(GuildInfo after, GuildInfo before) =>
        Changed("Name", after.Display, before.Display) + Changed("Tag", after.DisplayTag, before.DisplayTag)
            + Changed("Description", after.Description, before.Description)
        + Changed("JoinType", after.JoinType, before.JoinType) + Changed("Location", after.LocationId, before.LocationId);
}
