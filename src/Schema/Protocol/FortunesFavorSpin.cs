namespace QV.Protocol;

public partial class FortunesFavorSpin
{
    /// <summary>Whether the player can draw once more. Without a price, even a free draw isn't offered.</summary>
    public bool OffersNextSpin => !string.IsNullOrEmpty(NextSpinCurrencyId);

    /// <summary>Whether the player can draw once more for free, as a VIP. Client and server use the same rule.</summary>
    public bool ShouldEnableVipFreeDraw(Profile.Player player) => OffersNextSpin && VideoAvailable && player.VipInfo?.IsStatusActive == true;

    /// <summary>Whether the player can draw for a video.</summary>
    public bool ShouldEnableFreeDraw(Config.Data data) => OffersNextSpin && VideoAvailable && data.HasRewardedAds;
}
