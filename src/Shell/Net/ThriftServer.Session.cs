using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed partial class ThriftServer
{
    public const string SESSION_TOKEN_KEY = "SESSION_TOKEN";

    /// <summary>Names the server of the token in the settings of earlier versions, which kept one token for all servers.</summary>
    private const string OldServerKey = "SESSION_SERVER";

    /// <summary>Null before the first sign-in, after a restart, and while the session is renewed.</summary>
    public Session? ActiveSession { get; set; }

    /// <summary>The session before the last renewal. Kept across restarts.</summary>
    public Session? PreviousActiveSession { get; set; }

    public bool IsAuthenticated => ActiveSession is not null;

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    public static string GetCachedSessionToken()
    {
        if (Settings.Has(OldServerKey)) MoveOldToken();
        return ServerAddress.Current.Settings.GetHeader(SESSION_TOKEN_KEY);
    }

    public static void SetCachedSessionToken(string? token)
    {
        var settings = ServerAddress.Current.Settings;
        if (!string.IsNullOrEmpty(token)) settings.Set(SESSION_TOKEN_KEY, token);
        else if (settings.Has(SESSION_TOKEN_KEY)) settings.Delete(SESSION_TOKEN_KEY);
        else return;
        settings.Save();
    }

    /// <summary>Stores the token of an earlier version where it belongs, or deletes that of another server.</summary>
    private static void MoveOldToken()
    {
        var (token, isOwn) = (Settings.GetText(SESSION_TOKEN_KEY), Settings.GetText(OldServerKey) == ServerAddress.Current.FolderName);
        Settings.Delete(SESSION_TOKEN_KEY);
        Settings.Delete(OldServerKey);
        if (isOwn) SetCachedSessionToken(token);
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
