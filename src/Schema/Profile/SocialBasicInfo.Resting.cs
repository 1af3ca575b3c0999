using QV.Config;

namespace QV.Profile;

/// <summary>Whether the player's leader is available as a helper.</summary>
public partial class SocialBasicInfo
{
    /// <summary>Whether the player hasn't played for a long time.</summary>
    public bool IsInactive(Data data) => data.Context.Now - LastActivity.ToDateTime() >= TimeSpan.FromMinutes(data.Settings.SocialInactiveMinutes);

    /// <summary>Whether the player can be called to raid bosses. Friends can be called again only after a while.</summary>
    /// <param name="player">The player who calls.</param>
    public bool IsAvailableForRaidBossRally(Data data, Player? player, RaidBossActivity? activity) =>
        !IsInactive(data) && !(player?.GetRaidBossCooldownTargetTime(GamerId, activity) > data.Context.Now);

    /// <summary>Whether the player has helped recently, or is on a mission. Members of the same guild have a different resting time.</summary>
    public bool IsResting(Data data, Player? player) => RestingTime(data, player) > TimeSpan.Zero;

    /// <summary>The time until the player's leader can help again; zero if it can now.</summary>
    public TimeSpan RestingTime(Data data, Player? player)
    {
        if (player?.FriendLastTakenTimes?.GetValueOrDefault(GamerId) is not { } taken) return TimeSpan.Zero;
        var minutes =
            player.GetModifiedSocialRestingMinutes(InSameGuild(player) ? data.Settings.GuildMemberRestingMinutes : data.Settings.SocialRestingMinutes);
        var end = taken.ToDateTime().AddMinutes(minutes);
        if (player.AllyMissions?.Values.FirstOrDefault(mission => mission.Ally?.GamerId == GamerId)?.EndTime.ToDateTime() is { } back && back > end) end = back;
        return end > data.Context.Now ? end - data.Context.Now : TimeSpan.Zero;
    }
}
