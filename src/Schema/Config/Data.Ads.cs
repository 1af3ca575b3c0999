namespace QV.Config;

public partial class Data
{
    /// <summary>The settings for rewarded videos. Null if the release has none.</summary>
    public AdProviderSettings? ActiveAdProvider => AdProviderSettings?.Find(static provider => provider is { Type: AdProviderType.AdMediation, Enabled: true });

    /// <summary>Whether rewarded videos are offered. Client and server decide alike.</summary>
    public bool HasRewardedAds => ActiveAdProvider is not null;
}
