using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Offers rewarded videos, if the configuration and the device have any.</summary>
public sealed class AdManager : Singleton<AdManager>
{
    /// <summary>The setting with the player who has watched a video, and didn't get its reward yet.</summary>
    private const string UnpaidVideo = "unpaidVideo";

    /// <summary>The stored setting with which developers see what happens when there is no video.</summary>
    public const string AlwaysFailKey = "AD+ALWAYS+FAIL";

    private string? _adUnitId;
    private bool _isSetUp;

    /// <summary>Whether screens offer videos. One may still have to be loaded when the player asks for it.</summary>
    public static bool IsAnyProviderEnabled() => ConfigManager.Data.HasRewardedAds;

    /// <summary>Whether the log lists each step of a video.</summary>
    public bool VerboseLoggingEnabled { get; private set; }

    public string AnalyticsAvailabilityString => $"{Ads.Name}:{(IsAnyAdVideoAvailable() ? 1 : 0)}";

    private static string PlayerId => ThriftServer.Instance.ActiveSession?.GamerId ?? "";
    private static StoredSettings Settings => ServerAddress.Current.Settings;
    private RewardedAds Ads => World.Service<RewardedAds>();

    /// <summary>The first unit whose condition holds. It stays the same until the program ends.</summary>
    private string RewardedAdUnitId =>
        _adUnitId ??= ConfigManager.Data.MediationRewardedAdUnits?.Find(static unit => unit.Gate2 is null
        || Gate2Helpers.ShouldShow(unit.Gate2))?.MediationAdUnitId ?? "";

    public void SetVerboseLogging(bool enabled) => VerboseLoggingEnabled = enabled;

    /// <summary>Whether a video can start now.</summary>
    public bool IsAnyAdVideoAvailable() => IsAnyProviderEnabled() && Ads.IsAvailable;

    /// <summary>Connects to the provider, and loads a first video if the configuration asks for it. Runs when the player has accepted the terms.</summary>
    public void LegalizedSetup()
    {
        if (ConfigManager.Data?.ActiveAdProvider is not { } provider) return;
        Connect();
        if (provider.AndroidPreloadInitialAd) PreloadAdVideo();
    }

    /// <summary>Loads a video in the background. Screens that offer one call it when they open.</summary>
    public void PreloadAdVideo()
    {
        // Nothing is loaded for players who haven't been asked yet.
        if (!IsAnyProviderEnabled() || !StartupManager.Instance.LegalSettingsChecked) return;
        Connect();
        LogStep($"{Ads.Name} loads a video for {RewardedAdUnitId}");
        Ads.Preload();
    }

    /// <summary>Loads a video for an offer that is free for players with an active VIP status.</summary>
    public void PreloadUnlessVip()
    {
        if (ProfileManager.Player?.VipInfo is not { IsStatusActive: true }) PreloadAdVideo();
    }

    /// <summary>
    /// Shows a video, and waits for one if none is ready. The player is told if there is none. If the reward of an earlier video
    /// was lost, because the program ended before <see cref="RewardReceived"/>, there is no second video.
    /// </summary>
    /// <param name="instanceId">Identifies the video in analytics.</param>
    /// <param name="ended">Called once, before the routine ends.</param>
    /// <param name="reward">What the player gets, if it isn't an offer of a store.</param>
    public IEnumerator ShowAdVideo(string instanceId, Action<AdVideoResult> ended, LocalizedString? reward = null, CardOffer? offer = null)
    {
        (Ads.Reward, Ads.Offer) = (reward, offer);
        var result = AdVideoResult.NotShown;
        if (PlayerId != "" && Settings.GetText(UnpaidVideo) == PlayerId) result = AdVideoResult.Rewarded;
        else if (ConfigManager.Data.ActiveAdProvider is { } provider)
        {
            PreloadAdVideo();
            var fails = World.Service<StoredSettings>().GetInt(AlwaysFailKey) != 0;
            if (!Ads.IsAvailable && !fails) yield return WaitForVideo(provider.WaitTimeoutSeconds);
            if (Ads.IsAvailable && !fails)
            {
                Analytics.Instance.AdVideoPlay(instanceId, Ads.Name);
                yield return Ads.Show(instanceId, outcome =>
                {
                    result = outcome;
                    if (outcome == AdVideoResult.Rewarded) StoreUnpaid(PlayerId);
                });
                // A network may report the reward just after its video has closed.
                for (var end = World.Clock.RealTime + Ads.RewardDelay; result == AdVideoResult.Skipped && World.Clock.RealTime < end;) yield return null;
                if (result == AdVideoResult.Rewarded) Analytics.Instance.AdVideoFinished(instanceId, Ads.Name);
                if (provider.AndroidPreloadNextAd) Ads.Preload();
            }
            else yield return Apologize();
        }
        else World.Log.Warning("Attempting to show a video ad with no providers enabled.");
        LogStep($"{instanceId} has ended: {result}");
        ended(result);
    }

    /// <summary>Call it when the player has the reward of the last video.</summary>
    public void RewardReceived() => StoreUnpaid("");

    private void Connect()
    {
        if (!_isSetUp) Ads.Setup(RewardedAdUnitId, ProfileManager.Player?.GdprPreferences is not { DisablePersonalizedAds: true });
        _isSetUp = true;
    }

    private void LogStep(string text)
    {
        if (VerboseLoggingEnabled) World.Log.Info($"AdManager: {text}");
    }

    private void StoreUnpaid(string player)
    {
        Settings.Set(UnpaidVideo, player);
        Settings.Save();
    }

    private IEnumerator WaitForVideo(int seconds)
    {
        using var blocked = BlockableEventSystem.Instance.AppInputBlocker();
        var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, "");
        try
        {
            for (var end = World.Clock.RealTime + seconds; !Ads.IsAvailable && World.Clock.RealTime < end;) yield return null;
        }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }

    private static IEnumerator Apologize()
    {
        yield return ErrorPopup.ShowAlertOne(
            $"{LocalizedButtonStrings.ERROR_UPPERCASE}", $"{LocalizedErrorStrings.GENERIC_ERROR_BODY}", $"{LocalizedButtonStrings.OK_UPPERCASE}");
    }
}
