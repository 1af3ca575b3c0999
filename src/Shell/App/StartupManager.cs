using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Runs the start-up sequence, from the first frame until the first screen may be shown.</summary>
public sealed class StartupManager : Singleton<StartupManager>
{
    /// <summary>The stored setting that starts the game in safe mode, for when it can't start normally.</summary>
    public const string SAFE_MODE_KEY = "SAFE_MODE";

    private static readonly LocalizedString QuitTitle = LocalizedString.Create("QUIT_TITLE", "Leave the game?");
    private static readonly LocalizedString QuitBody = LocalizedString.Create("QUIT_BODY", "Everything is saved.");
    private static readonly LocalizedString QuitStay = LocalizedString.Create("QUIT_STAY", "STAY");
    private static readonly LocalizedString QuitLeave = LocalizedString.Create("QUIT_LEAVE", "LEAVE");

    private Routine? _start;

    /// <summary>Whether only the tools screen runs, without a server and an account.</summary>
    public bool SafeMode { get; private set; }

    /// <summary>Requests safe mode for this start alone.</summary>
    public bool StartsInSafeMode { get; set; }

    public bool IsStartupCompleted { get; private set; }

    /// <summary>Whether the terms are accepted or none have to be accepted.</summary>
    public bool LegalSettingsChecked { get; private set; }

    /// <summary>The first caller starts the sequence.</summary>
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
        // In safe mode the terms have not been accepted.
        if (SafeMode) return;
        Analytics.Instance.Setup();
        AdManager.Instance.LegalizedSetup();
    }

    /// <summary>Asks for confirmation before quitting, since the back key is easily pressed by accident.</summary>
    /// <param name="consequence">By default, the player reads that everything is saved.</param>
    /// <returns>Ends when the question is closed.</returns>
    public static IWait AskToQuit(LocalizedString? consequence = null)
    {
        var question = AlertViewModalModel.Ask(QuitTitle, consequence ?? QuitBody, QuitStay, QuitLeave);
        question.Then(Instance, static leaves =>
        {
            if (leaves) Instance.QuitApp();
        });
        return question;
    }

    /// <param name="failed">Whether the process should exit with an error code.</param>
    public void QuitApp(bool failed = false)
    {
        HasFailed |= failed;
        World.Service<Quitting>().Quit(failed);
    }

    /// <summary>Whether the game ends because of a fatal error.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Whether a sign-in is in progress. Until it ends, the player is unknown.</summary>
    public bool IsSigningIn { get; private set; }

    /// <summary>
    /// Signs in with a new session after a restart. Checks the terms again, since another player may not have
    /// accepted them.
    /// </summary>
    public IEnumerator SignInAgain()
    {
        IsSigningIn = true;
        try
        {
            var previous = ProfileManager.Player?.BasicInfo?.GamerId;
            var request = AuthManager.CreateDATAuthRequest(AuthManager.Instance.DeviceAuthToken.CachedDAT);
            var response = ThriftServer.Instance.QueueRequest(request);
            while (!response.Done) yield return null;
            yield return World.Service<Features>().CatchUp();
            LegalSettingsChecked &= previous == ProfileManager.Player?.BasicInfo?.GamerId;
            PollingManager.Instance.HandleAppRestart();
            NotificationManager.Instance.HandleAppRestart();
        }
        finally { IsSigningIn = false; }
    }

    /// <summary>Leaves safe mode and starts the game at its loading screen.</summary>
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
        // Support asks for the device code, even when nothing else works.
        AuthManager.Instance.InitializeDAT();
        // The order matters: later managers rely on earlier ones.
        BlockableEventSystem.Instantiate();
        FileLogger.Instantiate();
        LogHandler.Instantiate();
        World.Log.Info(AppInfo.GetAppInfoString("Hello Cruel World!\nAppInfo: (\nVersion: {version} ({config}, {build}), DeviceCode: {datsha1}, \n)"));
        if (DebugOptions.ShowDebugOptions)
        {
            World.Log.Info(AppInfo.GetAppInfoString("Spec: ({specname}, {serverurl}), ScreenSize: {screensize}"));
            World.Log.Info(AppInfo.GetAppInfoString(
                "IDFA stuff: (\nSupports Prompt: {idfahasprompt}, Opt-In Modal Available {idfapromptavailable}, Status {idfastatus}\n)"));
        }
        if (SafeMode) yield return World.Service<ShippedTexts>().Load();
        ChromeManager.Instantiate();
        var session = SafeMode ? null : ThriftServer.Instance.StartRoutine(ThriftServer.Instance.InitSession());
        // Reads the first screen while the server answers. Tests draw nothing, and may not need it.
        if (session is not null && World.Renderer.HasDrawn) World.Service<Workers>().Run(() => World.Service<SceneFiles>().Prepare($"{Scene.MainMenu}"));
        while (!ChromeManager.Instance.IsInitialized) yield return null;
        FileLogger.Instance.StartLoggingThread();
        if (session is not null)
        {
            yield return session;
            // The game may have restarted meanwhile; the restart then signs in by itself.
            while (!ThriftServer.Instance.IsAuthenticated) yield return null;
            World.Log.Info(AppInfo.GetAppInfoString("PlayerInfo: (\nGamerId: {gamerid}, Version: {version} ({config}, {build}), DeviceCode: {datsha1}, \n)"));
            yield return AuthManager.Instance.PerformPostAuthUpdate();
            PollingManager.Instantiate();
            TutorialManager.Instantiate();
            PauseResumeManager.Instantiate();
            QualityManager.Instantiate();
            LowMemoryHandler.Instantiate();
            World.Service<Features>().SignedIn();
            yield return World.Service<Features>().CatchUp();
        }
        World.Log.Info("StartupManager.isInitialized is true now");
        IsStartupCompleted = true;
    }
}
