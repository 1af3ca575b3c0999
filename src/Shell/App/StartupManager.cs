using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Takes the game from its first frame to the moment at which the first screen may be shown.</summary>
public sealed class StartupManager : Singleton<StartupManager>
{
    /// <summary>Set in the stored settings for a game that won't start otherwise.</summary>
    public const string SAFE_MODE_KEY = "SAFE_MODE";

    private static readonly LocalizedString QuitTitle = LocalizedString.Create("QUIT_TITLE", "Leave the game?");
    private static readonly LocalizedString QuitBody = LocalizedString.Create("QUIT_BODY", "Everything is saved.");
    private static readonly LocalizedString QuitStay = LocalizedString.Create("QUIT_STAY", "STAY");
    private static readonly LocalizedString QuitLeave = LocalizedString.Create("QUIT_LEAVE", "LEAVE");

    private Routine? _start;

    /// <summary>Only a screen with tools, without server and account.</summary>
    public bool SafeMode { get; private set; }

    /// <summary>Requests safe mode for this start alone.</summary>
    public bool StartsInSafeMode { get; set; }

    public bool IsStartupCompleted { get; private set; }

    /// <summary>The terms are accepted, or there is nothing to accept.</summary>
    public bool LegalSettingsChecked { get; private set; }

    /// <summary>The first one to wait starts it.</summary>
    public static IEnumerator WaitForStartup()
    {
        var startup = Instance;
        startup._start ??= startup.StartRoutine(startup.Start());
        while (!startup.IsStartupCompleted) yield return null;
    }

    public void LegalizedSetup()
    {
        World.Log.Info("TOS/PP accepted.  Starting Analytics and Ads.");
        LegalSettingsChecked = true;
        // In safe mode nobody has accepted anything.
        if (!SafeMode) Analytics.Instance.Setup();
    }

    /// <summary>Asks before the game ends: the back key is pressed by accident.</summary>
    public static void AskToQuit() => ModalManager.Instance.PushModal(AlertViewModalModel.TwoChoices(
        QuitTitle, QuitBody, QuitStay, static _ => ModalManager.Instance.PopModal(), QuitLeave, static _ => Instance.QuitApp()));

    /// <param name="failed">After an error: who started the program should know.</param>
    public void QuitApp(bool failed = false) => World.Service<Quitting>().Quit(failed);

    /// <summary>Until then nobody knows whose game it is.</summary>
    public bool IsSigningIn { get; private set; }

    /// <summary>With a new session, for who begins anew. Another player has terms of his own to accept.</summary>
    public IEnumerator SignInAgain()
    {
        IsSigningIn = true;
        try
        {
            var former = ProfileManager.Player?.BasicInfo?.GamerId;
            var request = AuthManager.CreateDATAuthRequest(AuthManager.Instance.DeviceAuthToken.CachedDAT);
            var response = ThriftServer.Instance.QueueRequest(request);
            while (!response.Done) yield return null;
            LegalSettingsChecked &= former == ProfileManager.Player?.BasicInfo?.GamerId;
            PollingManager.Instance.HandleAppRestart();
            NotificationManager.Instance.HandleAppRestart();
        }
        finally { IsSigningIn = false; }
    }

    /// <summary>Starts the game itself, at its loading screen.</summary>
    public void LeaveSafeMode()
    {
        World.Service<StoredSettings>().Delete(SAFE_MODE_KEY);
        World.Service<StoredSettings>().Save();
        (StartsInSafeMode, IsStartupCompleted, LegalSettingsChecked) = (false, false, false);
        _start = StartRoutine(Start());
        SceneManager.Instance.PopToRoot(new(new LoadingSceneModel()), authAfterPop: false);
    }

    private IEnumerator Start()
    {
        SafeMode = StartsInSafeMode || World.Service<StoredSettings>().GetInt(SAFE_MODE_KEY) == 1;
        // Support asks for its code, also when nothing else works.
        AuthManager.Instance.InitializeDAT();
        // In this order: later ones rely on earlier ones.
        BlockableEventSystem.Instantiate();
        FileLogger.Instantiate();
        LogHandler.Instantiate();
        World.Log.Info(AppInfo.GetAppInfoString("Hello Cruel World!\nAppInfo: (\nVersion: {version} ({config}, {build}), DeviceCode: {datsha1}, \n)"));
        if (DebugOptions.ShowDebugOptions) World.Log.Info(AppInfo.GetAppInfoString($"Spec: ({ServerAddress.ChosenName}) ScreenSize: {{screensize}}"));
        ChromeManager.Instantiate();
        var session = SafeMode ? null : ThriftServer.Instance.StartRoutine(ThriftServer.Instance.InitSession());
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        FileLogger.Instance.StartLoggingThread();
        if (session is not null)
        {
            yield return session;
            // Somebody may have begun anew meanwhile, and signs in himself.
            while (!ThriftServer.Instance.IsAuthenticated) yield return null;
            World.Log.Info(AppInfo.GetAppInfoString("PlayerInfo: (\nGamerId: {gamerid}, Version: {version} ({config}, {build}), DeviceCode: {datsha1}, \n)"));
            yield return AuthManager.Instance.PerformPostAuthUpdate();
            PollingManager.Instantiate();
            TutorialManager.Instantiate();
            PauseResumeManager.Instantiate();
            QualityManager.Instantiate();
            LowMemoryHandler.Instantiate();
            World.Service<Features>().SignedIn();
        }
        World.Log.Info("StartupManager.isInitialized is true now");
        IsStartupCompleted = true;
    }
}
