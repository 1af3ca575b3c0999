using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Takes the game from its first frame to the moment at which the first screen may be shown.</summary>
public sealed class StartupManager : Singleton<StartupManager>
{
    /// <summary>Only a screen for developers, without server and account. Set by the launch.</summary>
    public bool SafeMode { get; private set; }

    public bool IsStartupCompleted { get; private set; }

    /// <summary>The terms are accepted, or there is nothing to accept.</summary>
    public bool LegalSettingsChecked { get; private set; }

    /// <summary>The first one to wait starts it.</summary>
    public static IEnumerator WaitForStartup()
    {
        var startup = Instance;
        while (!startup.IsStartupCompleted) yield return null;
    }

    protected override void OnFirstFrame() => StartRoutine(Start());

    public void LegalizedSetup()
    {
        World.Log.Info("TOS/PP accepted.  Starting Analytics and Ads.");
        LegalSettingsChecked = true;
    }

    public void QuitApp() => World.Service<Quitting>().Quit();

    /// <summary>With a new session, for who begins anew.</summary>
    public IEnumerator SignInAgain()
    {
        var request = AuthManager.CreateDATAuthRequest(AuthManager.Instance.DeviceAuthToken.CachedDAT);
        var response = ThriftServer.Instance.QueueRequest<Protocol.Auth.AuthResponse>(request);
        while (!response.Done) yield return null;
    }

    private IEnumerator Start()
    {
        // In this order: later ones rely on earlier ones.
        BlockableEventSystem.Instantiate();
        FileLogger.Instantiate();
        ChromeManager.Instantiate();
        var session = SafeMode ? null : ThriftServer.Instance.StartRoutine(ThriftServer.Instance.InitSession());
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        if (session is not null) yield return session;
        World.Log.Info("StartupManager.isInitialized is true now");
        IsStartupCompleted = true;
    }
}

/// <summary>How the program ends. It puts its own way in place with <c>World.Provide</c>.</summary>
public class Quitting
{
    public virtual void Quit() => World.Current.Log.Info("the game ends");
}
