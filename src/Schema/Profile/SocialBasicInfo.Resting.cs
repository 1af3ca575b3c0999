using QV.Config;

namespace QV.Profile;

/// <summary>Whether the player's leader is available as a helper.</summary>
public partial class SocialBasicInfo
{
    /// <summary>Whether the player hasn't played for a long time.</summary>
    public bool IsInactive(Data data) => data.Context.Now - LastActivity.ToDateTime() >= TimeSpan.FromMinutes(data.Settings.SocialInactiveMinutes);

    /// <summary>Whether the player has helped recently. Members of the same guild have a different resting time.</summary>
    public bool IsResting(Data data, Player? player)
    {
        if (player?.FriendLastTakenTimes?.GetValueOrDefault(GamerId) is not { } taken) return false;
        var isGuildMate = GuildBasicInfo?.GuildId is { } guild && player.GuildInfo?.GuildId == guild;
        return data.Context.Now - taken.ToDateTime() < TimeSpan.FromMinutes(isGuildMate ? data.Settings.GuildMemberRestingMinutes : data.Settings.SocialRestingMinutes);
    }
}
