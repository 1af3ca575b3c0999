using Quorvik.Ostrim;
using Vantorial.Engine;
using LogLevel = Quorvik.Ostrim.LogLevel;

namespace QV;

/// <summary>Tells the maker's SDK of the player and of videos. The SDK runs only if a stored setting enables it.</summary>
public sealed class OstrimAnalytics : GameAnalyticsModule
{
    /// <summary>The stored setting that enables the SDK with the value 1.</summary>
    public const string Setting = "OSTRIM";

    private const string ApplicationId = "com.quorvik.vantorial";
    private const int LogLines = 200;

    /// <summary>Configures the SDK, unless that was done already.</summary>
    public static void Configure(LogLevel logLevel = LogLevel.Warn)
    {
        if (OstrimSDK.IsConfigured) return;
        var (world, server) = (World.Current, ServerAddress.Current);
        OstrimSDK.Configure(new(ApplicationId, server.SdkToken, new(server.FolderName, server.Sdk))
        {
            AppVersion = AppInfo.Version,
            BuildNumber = AppInfo.BuildNumber,
            PackageName = AppInfo.BundleId,
            LogLevel = logLevel,
            MaxLogsInBuffer = LogLines,
            TestBucketsCallback = buckets => world.Log.Info($"The player's test buckets: {string.Join(", ", buckets)}"),
            DeferredDeepLinkCallback = static link =>
            {
                if (link is not null) TheQuorvikManager.Instance.DidOpenFromDeepLink(link);
            },
        });
    }

    public override void Start(Analytics analytics)
    {
        Configure();
        OstrimSDK.Instance.Start();
    }

    public override void Stop()
    {
        OstrimSDK.Instance.Stop();
        OstrimSDK.Instance.ForgetUser();
    }

    public override void SetGamerId(string gamerId) => OstrimSDK.Instance.SetUserId(gamerId);

    public override void AdVideoRequest(string fromScene, string instanceId, string availabilityString)
    {
        if (availabilityString.Contains($"{HouseAdverts.ProviderName}:1", StringComparison.Ordinal))
            OstrimSDK.Instance.RequestIncentivizedAd(AdPartner.HouseAdverts);
    }

    public override void AdVideoPlay(string instanceId, string providerName)
    {
        if (providerName == HouseAdverts.ProviderName) OstrimSDK.Instance.BeginIncentivizedAd(AdPartner.HouseAdverts);
    }

    public override void AdVideoFinished(string instanceId, string providerName)
    {
        if (providerName == HouseAdverts.ProviderName) OstrimSDK.Instance.FinishIncentivizedAd(AdPartner.HouseAdverts);
    }
}
