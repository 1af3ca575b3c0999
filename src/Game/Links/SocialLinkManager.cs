using System.Collections;
using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>Opens external links. Some pay a reward for the first visit.</summary>
public sealed class SocialLinkManager : Singleton<SocialLinkManager>
{
    public static bool HasClaimed(SocialLink link) => ProfileManager.Player?.ClaimedSocialLinks?.ContainsKey(link.SocialLinkId) == true;

    /// <param name="callback">Called when the link opens. Links to support have no reward and don't call it.</param>
    public void ClaimSocialLink(SocialLink link, Action? callback)
    {
        if (link.SocialLinkId == ConfigManager.Data.Settings.SupportSocialLinkId) ErrorPopup.OpenSupportUrl(popup: false);
        else if (link is { CurrencyAmount: > 0, CurrencyId: not "" } && !HasClaimed(link))
            ChromeManager.Instance.SpinnerWaitForRoutine(StartRoutine(ClaimAndOpen(link, callback)), 0, "");
        else Open(link, callback, firstClaim: false);
    }

    /// <summary>Opens the link without claiming a reward.</summary>
    public void OpenSocialLink(SocialLink link, Action? callback)
    {
        var sharing = ConfigManager.Data.ShareSheetSettings;
        if (link.SocialLinkId == sharing.SocialLinkAndroidId || link.SocialLinkId == sharing.SocialLinkiOSId)
        {
            ShareExternalManager.ShareGamer();
            Analytics.Instance.NavigationButtonPress("Share", "", "Share", ShareExternalManager.AnalyticsResult);
            callback?.Invoke();
            return;
        }
        callback?.Invoke();
        URLHelper.OpenURL(link.Url);
    }

    private IEnumerator ClaimAndOpen(SocialLink link, Action? callback)
    {
        var claim = ThriftServer.Instance.Send(new ClaimSocialLinkRequest(link.SocialLinkId));
        while (!claim.Done) yield return null;
        Open(link, callback, firstClaim: claim.Payload is not null);
    }

    private void Open(SocialLink link, Action? callback, bool firstClaim)
    {
        Analytics.Instance.SocialLinkOpen(link, firstClaim);
        OpenSocialLink(link, callback);
    }
}
