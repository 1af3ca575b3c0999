using System.Collections;
using QV.Protocol;

namespace QV;

public sealed partial class ThriftServer
{
    /// <summary>The number of resends requested by the server before the player is asked.</summary>
    private const int QuietResendLimit = 3;

    /// <summary>Requests of the developers' tools. Their refusals are sentences for developers.</summary>
    private const string DeveloperPaths = "debug/";

    /// <summary>The response to the last renewal of the session.</summary>
    private BaseResponse? _renewal;

    /// <summary>Whether another attempt would fail in the same way.</summary>
    public static bool FastFailError(Error error) => error.ForcedUpgrade is not null || error.ErrorReason is >= ErrorReason.RequestSpecific
        or ErrorReason.RefreshSession or ErrorReason.LocalConfigNotCached or ErrorReason.RenewSessionToken or ErrorReason.ErrorPopup;

    /// <summary>Also aborts running attempts.</summary>
    private static void CancelAllAttempts(InternalRequest entry)
    {
        foreach (var attempt in entry.Attempts)
        {
            attempt.Cancel = true;
            if (attempt.Www is { } www) NetworkStatusManager.Instance.DisposeWebRequest(www);
        }
        entry.Attempts.Clear();
    }

    /// <summary>
    /// Handles a request whose attempts have failed. It ends, waits for a new sign-in, is retried, or waits for the
    /// player's decision in a popup. The queue is blocked meanwhile.
    /// </summary>
    private IEnumerator FailureRequest(InternalRequest entry, Error error)
    {
        Analytics.Instance.NetworkError(entry.RequestUrl?.AbsoluteUri ?? entry.Request.Url, error.ErrorReason.ToString(), error.ErrorDetails);
        if (error.ErrorReason == ErrorReason.Timeout && ShouldTrace(entry.Request))
            LogTraceString($"Error Response ({RequestNumber(entry.Attempts[^1])}) {entry.RequestUrl}", [], null, null, error);
        CancelAllAttempts(entry);
        // The first request can fail before the server has sent its texts.
        yield return World.Service<ShippedTexts>().Load();

        var (request, screens) = (entry.Request, TransportScreens.Current);
        switch (error.ErrorReason)
        {
            case var _ when error.ForcedUpgrade is { } notice:
                screens.ForceUpgrade(notice);
                break;
            case >= ErrorReason.RequestSpecific when entry.WithErrors:
                entry.Response.MakeError(error);
                Finish(entry);
                break;
            case >= ErrorReason.RequestSpecific when request.Url.StartsWith(DeveloperPaths, StringComparison.Ordinal):
                if (!request.MuteError) screens.Refused(error.ErrorDetails);
                Finish(entry);
                break;
            // Without a session, the game can't go on.
            case >= ErrorReason.RequestSpecific when !request.Authing && (request.Payload is IRefusable || error.PlayerText is not null):
                if (!request.MuteError) screens.Refused(error.PlayerText);
                Finish(entry);
                break;
            case >= ErrorReason.RequestSpecific:
                screens.UnknownError(error.PlayerText);
                break;
            case ErrorReason.RefreshSession when !request.Authing:
                screens.MultiDevicePopup();
                break;
            case ErrorReason.RenewSessionToken when !request.Authing:
                RenewSession(entry);
                break;
            case ErrorReason.LocalConfigNotCached when entry.QuietResends < QuietResendLimit:
                entry.QuietResends++;
                entry.Prepared = false;
                Perform(entry);
                break;
            case var _ when request.MuteError:
                Finish(entry);
                break;
            case ErrorReason.Unknown when request.Authing && PreviousActiveSession is null:
                screens.AuthErrorRetry(() => Retry(entry, rebuild: true));
                break;
            case ErrorReason.Unknown:
                screens.UnknownError(null);
                break;
            case ErrorReason.ErrorPopup when error.ErrorPopup is { Buttons.Count: > 0 } popup:
                ProcessErrorPopup(popup, entry);
                break;
            default:
                var ticket = NetworkStatusManager.Instance.RequestRetryTicket(entry.AttemptNumber);
                while (!ticket.CanRetry) yield return null;
                entry.QuietResends = 0;
                Perform(entry);
                break;
        }
    }

    /// <summary>Sends a new sign-in first, then this request with the new token, then all others.</summary>
    private void RenewSession(InternalRequest entry)
    {
        PreviousActiveSession = ActiveSession;
        ActiveSession = null;
        entry.Prepared = false;
        _renewal = FrontQueueRequestAndRequeue(AuthManager.CreateDATAuthRequest(AuthManager.Instance.DeviceAuthToken.CachedDAT), entry);
        CurrentRequest = null;
    }

    private void ProcessErrorPopup(QV.Protocol.ErrorPopup popup, InternalRequest entry)
    {
        var screens = TransportScreens.Current;
        foreach (var button in popup.Buttons)
        {
            button.ActionCallback = _ =>
            {
                if (button.Action == ErrorButtonAction.OpenUrl)
                {
                    URLHelper.OpenURL(button.Url);
                    return;
                }
                screens.PopPopup();
                if (button.Action == ErrorButtonAction.Reset) screens.RestartApp(popup.Message);
                // Also for actions that only newer versions know.
                else Retry(entry, rebuild: false);
            };
        }
        screens.ServerPopup(popup);
    }

    /// <summary>The button may be pressed when another request is already running.</summary>
    private void Retry(InternalRequest entry, bool rebuild)
    {
        if (CurrentRequest != entry) return;
        if (rebuild) entry.Prepared = false;
        Perform(entry);
    }
}
