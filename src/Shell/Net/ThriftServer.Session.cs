using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed partial class ThriftServer
{
    public const string SESSION_TOKEN_KEY = "SESSION_TOKEN";

    /// <summary>The stored setting with the server that has issued the token. No other one gets it.</summary>
    private const string SessionServerKey = "SESSION_SERVER";

    /// <summary>Null before the first sign-in, after a restart, and while the session is renewed.</summary>
    public Session? ActiveSession { get; set; }

    /// <summary>The session before the last renewal. Kept across restarts.</summary>
    public Session? PreviousActiveSession { get; set; }

    public bool IsAuthenticated => ActiveSession is not null;

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    public static string GetCachedSessionToken() =>
        Settings.GetText(SessionServerKey) == ServerAddress.Current.FolderName ? Settings.GetHeader(SESSION_TOKEN_KEY) : "";

    public static void SetCachedSessionToken(string? token)
    {
        if (!string.IsNullOrEmpty(token))
        {
            Settings.Set(SESSION_TOKEN_KEY, token);
            Settings.Set(SessionServerKey, ServerAddress.Current.FolderName);
        }
        else if (Settings.Has(SESSION_TOKEN_KEY)) Settings.Delete(SESSION_TOKEN_KEY);
        else return;
        Settings.Save();
    }

    /// <summary>Signs in for the first time. Ends when it has succeeded, however many retries it takes.</summary>
    public IEnumerator InitSession()
    {
        Analytics.Instance.AppLaunchAuthSetup();
        yield return AuthManager.Instance.GenerateInitialAuthRequest();
        Analytics.Instance.AppLaunchAuthRequest();
        var request = AuthManager.Instance.InitialAuthRequest!;
        World.Log.Info($"[app transfer] InitSession got initialAuthRequest: url:{request.Url} protocol:{request.Protocol} authing:{request.Authing}"
            + $" customAttempts:{request.CustomAttempts} customTimeout:{request.CustomTimeout}");
        var response = QueueRequest(request);
        AuthManager.Instance.MonitorInitialAuthResponse(response);
        yield return response;
    }
}
