using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Counts the guild members who are online, by the latest known activity of each.</summary>
public sealed class GuildOnlineMemberCounter
{
    private readonly Dictionary<string, SocialBasicInfo> _currentMembers = [];

    public int Count { get; set; }

    /// <returns>Whether the record is newer than the known one.</returns>
    public bool UpdateMemberIfLaterActivity(SocialBasicInfo member)
    {
        if (_currentMembers.TryGetValue(member.GamerId, out var known) && member.LastActivity.CompareTo(known.LastActivity) <= 0) return false;
        _currentMembers[member.GamerId] = member;
        return true;
    }

    public void UpdateWithMembers(IReadOnlyCollection<SocialBasicInfo>? members)
    {
        // Counts, so that no member is skipped after the first new record.
        if (members?.Count(UpdateMemberIfLaterActivity) > 0) RefreshCount();
    }

    public void UpdateWithMessages(IReadOnlyCollection<GuildChatMessage>? messages) =>
        UpdateWithMembers(messages?.Select(static message => message.Member).OfType<SocialBasicInfo>().ToList());

    /// <summary>The player always counts as online. Authors of messages who have left the guild don't count.</summary>
    public void RefreshCount()
    {
        var since = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddMinutes(-ConfigManager.Data.GuildSettings.OnlineStatusActivityMinutes));
        var (self, members) = (ProfileManager.Player?.BasicInfo?.GamerId, ProfileManager.Player?.GuildMembers ?? []);
        Count = members.Count(member => member.GamerId == self || _currentMembers.GetValueOrDefault(member.GamerId)?.LastActivity.CompareTo(since) >= 0);
    }
}
