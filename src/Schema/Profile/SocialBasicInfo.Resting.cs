using QV.Config;

namespace QV.Profile;

/// <summary>Whether other players can lend their leader.</summary>
public partial class SocialBasicInfo
{
    /// <summary>Has not played for long.</summary>
    public bool IsInactive(Data data) => data.Circumstances.Now - LastActivity.ToDateTime() >= TimeSpan.FromMinutes(data.Settings.SocialInactiveMinutes);

    /// <summary>Has helped the player a short while ago. Members of the player's guild have their own resting time.</summary>
    public bool IsResting(Data data, Player? player)
    {
        if (player?.FriendLastTakenTimes?.GetValueOrDefault(GamerId) is not { } taken) return false;
        var isGuildMate = GuildBasicInfo?.GuildId is { } guild && player.GuildInfo?.GuildId == guild;
        return data.Circumstances.Now - taken.ToDateTime() < TimeSpan.FromMinutes(isGuildMate ? data.Settings.GuildMemberRestingMinutes : data.Settings.SocialRestingMinutes);
    }
}
