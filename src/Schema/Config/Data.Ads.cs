namespace QV.Config;

public partial class Data
{
    /// <summary>The settings for rewarded videos. Null if there are none. Only the first entry of their type counts, even if it is switched off.</summary>
    public AdProviderSettings? ActiveAdProvider =>
        AdProviderSettings?.Find(static provider => provider.Type == AdProviderType.AdMediation) is { Enabled: true } provider ? provider : null;

    /// <summary>Whether rewarded videos are offered. Client and server decide alike.</summary>
    public bool HasRewardedAds => ActiveAdProvider is not null;
}
