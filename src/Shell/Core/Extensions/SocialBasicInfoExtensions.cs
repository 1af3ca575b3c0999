using QV.Config;
using QV.Profile;

namespace QV;

public static class SocialBasicInfoExtensions
{
    /// <summary>
    /// Returns the time since the player's last activity in a format such as "{0} ago". The configuration names all very long
    /// times the same.
    /// </summary>
    public static string LastActiveDisplayFormat(this SocialBasicInfo player, LocalizedString format)
    {
        var (settings, lastActivity) = (ConfigManager.Data.Settings, player.LastActivity);
        var isLongAgo = player.IsInactive(ConfigManager.Data)
            && ServerTimeManager.Instance.GetUTC() - lastActivity.ToDateTime() >= TimeSpan.FromMinutes(settings.SocialMaxInactiveMinutes);
        return format.Format(isLongAgo ? $"{settings.SocialMaxInactiveDisplay.ToLocalizedString()}" : lastActivity.DateUnitSinceNow());
    }

    /// <summary>Whether a member of a guild counts as online.</summary>
    public static bool IsOnline(this SocialBasicInfo player) =>
        ServerTimeManager.Instance.GetUTC() - player.LastActivity.ToDateTime()
        <= TimeSpan.FromMinutes(ConfigManager.Data.GuildSettings.OnlineStatusActivityMinutes);
}
