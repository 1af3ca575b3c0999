using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Waits for the platform's sign-in and keeps the token that it returns.</summary>
public sealed class QKGooglePlay : SingletonNamedObject<QKGooglePlay>
{
    private bool _isAuthing;

    private static PlatformAccount Platform => World.Current.Service<PlatformAccount>();

    /// <summary>
    /// The last token received. Cleared when the player signs out, so that nobody else is linked to that account.
    /// </summary>
    public string? GoogleAuthToken { get; private set; }

    public static bool IsGooglePlayServicesAvailable() => Platform.IsAvailable;

    public bool IsSignedIn => Platform.IsSignedIn;
    public bool ShouldAutoSignIn => Platform.ShouldAutoSignIn;

    public IEnumerator SignIn() => Perform("SignIn", Platform.SignIn);

    public IEnumerator SignOut()
    {
        GoogleAuthToken = null;
        return Perform("SignOut", Platform.SignOut);
    }

    public IEnumerator RefreshToken() => Perform("RefreshToken", Platform.SignInForToken);

    /// <summary>Tokens that arrive while nothing is waiting for one are dropped.</summary>
    public void GooglePlayAuthCompleted(string token)
    {
        World.Log.Info("GooglePlayAuthCompleted");
        if (!_isAuthing) return;
        _isAuthing = false;
        if (token.Length > 0) GoogleAuthToken = token;
    }

    private IEnumerator Perform(string name, Action<Action<string>> ask)
    {
        _isAuthing = true;
        World.Log.Info($"Calling {name}");
        ask(GooglePlayAuthCompleted);
        while (_isAuthing) yield return null;
        World.Log.Info($"Done {name}");
    }
}
