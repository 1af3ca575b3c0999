using System.Collections;
using System.Globalization;
using QV.Protocol;
using QV.Protocol.Auth;

namespace QV;

public sealed partial class ThriftServer
{
    /// <summary>
    /// Applies the updates in the response before completing it. Screens rely on this order: when a response is
    /// complete, the configuration, the clock and the profile are up to date.
    /// </summary>
    private IEnumerator SuccessRequest(InternalRequest entry, InternalAttempt attempt)
    {
        CancelAllAttempts(entry);
        NetworkStatusManager.Instance.DownloadDidComplete();
        if (entry.Response == _renewal && attempt.Payload is AuthResponse renewed && PreviousActiveSession is { } last && renewed.GamerId != last.GamerId)
        {
            // The server no longer has the account, for example since it went back to a backup, and has created another one. Screens and waiting requests
            // belong to the old one.
            TransportScreens.Current.RestartApp("");
            yield break;
        }

        // The time would be out of date after the download of a configuration.
        if (!string.IsNullOrEmpty(attempt.ServerTime) && TryParse(attempt.ServerTime, out long time))
            ServerTimeManager.Instance.SetServerTime(time, attempt.GlobalTimeTravel);
        var profile = attempt.PlayerProfile!;
        var isNew = !string.IsNullOrEmpty(attempt.ConfigUrl) && attempt.ConfigUrl != ConfigManager.Path;
        if (isNew && IsAddress(attempt.ConfigUrl!) && TryParse(attempt.ConfigVersion, out int version))
            yield return ConfigManager.Instance.Init(attempt.ConfigUrl!, version, profile.TestBuckets ?? ProfileManager.Player?.TestBuckets ?? []);
        else if (entry.Request.Authing && ConfigManager.Data is null)
        {
            // The game can't start without a configuration.
            yield return FailureRequest(entry, new(ErrorReason.Unknown, "the server names no usable configuration"));
            yield break;
        }
        KeepCookie(attempt.SetCookie);

        var changes = ProfileManager.Instance.ApplyUpdate(profile);
        ConfigManager.Instance.AnnounceChange();
        if (entry.Request.Authing && attempt.Payload is AuthResponse auth) OpenSession(auth);
        entry.Response.PayloadBase = attempt.Payload;
        Finish(entry);
        if (changes > 0) TransportScreens.Current.RefreshProfileViews();
    }

    private void Finish(InternalRequest entry)
    {
        entry.Response.Finish();
        CurrentRequest = null;
    }

    private void OpenSession(AuthResponse auth)
    {
        ActiveSession = new Session(auth.SessionToken, auth.GamerId, auth.Expires);
        AuthManager.Instance.SessionDidRefresh(auth);
        SetCachedSessionToken(auth.SessionToken);

        var analytics = Analytics.Instance;
        FileLogger.Instance.HideGamerId(auth.GamerId);
        analytics.ChangePlayer(auth.GamerId);
        var keepsToHimself = ProfileManager.Player?.GdprPreferences?.DisableSharingPersonalInfoToThirdParties ?? false;
        AnalyticsPreferences.SetDisableShareWithThirdParty(keepsToHimself);
        if (keepsToHimself) analytics.DisableThirdParties();
        analytics.AppLaunchAuthSuccess();
        analytics.SetGamerId(auth.GamerId);
        if (ProfileManager.Player is { } player) analytics.PlayerState(player);
        analytics.LogLaunchId();
    }

    /// <summary>Stores one cookie without its attributes. Removes it if it has expired.</summary>
    private void KeepCookie(string? header)
    {
        if (string.IsNullOrEmpty(header)) return;
        var end = header.IndexOf(';');
        if (end >= 1) _cookie = header[..end];
        if (header.IndexOf("MAX-AGE=0", StringComparison.Ordinal) >= 1) _cookie = "";
    }

    private bool IsAddress(string url)
    {
        if (ServerAddress.Read(url) is not null) return true;
        World.Log.Error($"the server names a configuration that can't be fetched safely: \"{url}\"");
        return false;
    }

    /// <summary>An invalid header is logged and only skips its own step.</summary>
    private bool TryParse<T>(string? header, out T number) where T : struct, IParsable<T>
    {
        if (T.TryParse(header, CultureInfo.InvariantCulture, out number)) return true;
        World.Log.Error($"the server's answer has a header that should be a number: \"{header}\"");
        return false;
    }
}
