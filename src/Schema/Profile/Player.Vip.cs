namespace QV.Profile;

/// <summary>Waiting times, which are shorter with an active subscription.</summary>
public partial class Player
{
    /// <summary>Returns how long a helper rests.</summary>
    /// <param name="minutes">The time without a subscription.</param>
    public int GetModifiedSocialRestingMinutes(int minutes) => ShortenedForVip(minutes, Data.VipSettings.VipSocialRestingImproveScale);

    /// <summary>Returns the time until a friend can be called to a raid boss again.</summary>
    /// <param name="minutes">The time without a subscription.</param>
    public int GetModifiedRaidBossCooldownMinutes(int minutes) => ShortenedForVip(minutes, Data.VipSettings.VipRaidBossShareCooldownImproveScale);

    /// <param name="divisor">0 in a configuration that leaves it out, which changes nothing.</param>
    private int ShortenedForVip(int minutes, double divisor) =>
        VipInfo is { IsStatusActive: true } && divisor > 0 ? Math.Max(1, (int)(minutes / divisor)) : minutes;
}
