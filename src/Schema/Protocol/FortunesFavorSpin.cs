namespace QV.Protocol;

public partial class FortunesFavorSpin
{
    /// <summary>Whether the player can draw once more for free, as a VIP. Client and server use the same rule.</summary>
    public bool ShouldEnableVipFreeDraw(Profile.Player player) => NextSpinAvailable && VideoAvailable && player.VipInfo?.IsStatusActive == true;

    /// <summary>Whether the player can draw for a video.</summary>
    public bool ShouldEnableFreeDraw(Config.Data data) => NextSpinAvailable && VideoAvailable && data.HasRewardedAds;
}
