using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The safe mode screen, for when the game can't start: the log, support and a few switches, without a server or an
/// account.
/// </summary>
public sealed class SafeModeSceneController : SceneController<SafeModeSceneModel>
{
    private static readonly LocalizedString Reset = LocalizedString.CreateString("Reset Account");
    private static readonly LocalizedString DatReset = LocalizedString.CreateString("DAT Reset");
    private static readonly LocalizedString Warning = LocalizedString.CreateString("You will lose all your progress for good, and start anew.");
    private static readonly LocalizedString PressToQuit = LocalizedString.CreateString("Press OK to kill app game.");
    private static readonly LocalizedString CSPanel = LocalizedString.CreateString("Open CS Panel");
    private static readonly LocalizedString Events = LocalizedString.CreateString("Open Events");
    private static readonly LocalizedString NoServer = LocalizedString.CreateString("There is no server now.");

    [Set] public required SceneObject Rows { get; init; }
    [Set] public required Label DebugText { get; init; }
    [Set] public required Label DeviceText { get; init; }

    public override IEnumerator SetupLayout()
    {
        var player = ProfileManager.Player?.BasicInfo;
        DebugText.Text =
            $"GamerID: {ThriftServer.Instance.ActiveSession?.GamerId ?? "???"}\nName: {player?.Display ?? "???"}\n"
                + $"App Version: {AppInfo.GetAppInfoString("{version} ({config}, {build})")}\nSpec: {ServerAddress.ChosenName}";
        DeviceText.Text = $"Device ID: {AuthManager.Instance.DeviceAuthToken.GetSHA1()}";
        SetupNavigationBar();

        AddToggle("Include large profiles in logs", ThriftServer.LargeProfilesKey);
        AddToggle("Battle FPS", FramerateCounter.Setting);
        AddToggle("Dump Battle Board State", DebugHudCategory.DUMP_BOARD_KEY, defaultValue: 1);
        AddToggle("Debug HUD", DebugHudCategory.DEBUG_HUD_KEY, defaultValue: 1);
        AddToggle("Battle Damage", DebugHudCategory.BATTLE_DAMAGE_KEY, defaultValue: 1);
        AddToggle("Memory HUD", MemoryLogger.Setting);
        AddToggle("Heap MemStats", MemoryLogger.HeapStatsKey);
        AddToggle("ALL MemStats", MemoryLogger.AllStatsKey);
        AddSwitch("Verbose Ad Logging", AdManager.Instance.VerboseLoggingEnabled, AdManager.Instance.SetVerboseLogging);
        AddToggle("Debug options", DebugOptions.Setting);
        AddToggle("Share data with companies", AnalyticsPreferences.DebugShareSetting);
        yield break;
    }

    public override void BackButtonCallback()
    {
        // In safe mode there is no screen beneath this one.
        if (StartupManager.Instance.SafeMode) StartupManager.Instance.QuitApp();
        else base.BackButtonCallback();
    }

    public void SendLog()
    {
        BundleManager.Instance.PrintStateOfManager();
        FileLogger.Instance.SendLogFile();
    }

    public void ResetAccount() =>
        ErrorPopup.ShowAlertTwo(Reset, Warning, LocalizedButtonStrings.CONTINUE_UPPERCASE, LocalizedButtonStrings.CANCEL_UPPERCASE, button =>
        {
            if (button == 0) StartRoutine(AccountReset.ResetAccountCR(PressToQuit!, static () => StartupManager.Instance.QuitApp()));
        });

    public void ResetDat() =>
        ErrorPopup.ShowAlertTwo(DatReset, Warning, LocalizedButtonStrings.CONTINUE_UPPERCASE, LocalizedButtonStrings.CANCEL_UPPERCASE, button =>
        {
            if (button == 0) StartRoutine(AccountReset.ResetDatCR());
        });

    public void OpenSupport() => StartRoutine(OpenSupportPage());

    public void ChooseServer() => SceneManager.Instance.PushScene(new DebugServerEnvironmentModel());

    public void TravelInTime() => SceneManager.Instance.PushScene(new DebugTimeTravelModel { SafeMode = StartupManager.Instance.SafeMode });

    public void OpenCSPanel() =>
        StartRoutine(OpenServerPage(CSPanel, static server => server.ForSupport(AuthManager.Instance.DeviceAuthToken.GetSHA1())));

    /// <summary>Shows what games report.</summary>
    public void OpenEvents() => StartRoutine(OpenServerPage(Events, static server => server.Events));

    public void Leave() => StartupManager.Instance.LeaveSafeMode();

    /// <summary>The page can be on the game's server, which isn't known yet in safe mode.</summary>
    private static IEnumerator OpenSupportPage()
    {
        if (!ServerAddress.Current.IsKnown) yield return ServerAddress.Current.Search();
        ErrorPopup.OpenSupportUrl(popup: false);
    }

    /// <summary>The built-in server starts on first use.</summary>
    private static IEnumerator OpenServerPage(LocalizedString name, Func<ServerAddress, Uri> find)
    {
        var server = ServerAddress.Current;
        if (!server.IsKnown) yield return server.Search();
        if (server.IsKnown) URLHelper.OpenURL(find(server).AbsoluteUri);
        else ErrorPopup.ShowAlertOne(name, NoServer, LocalizedButtonStrings.OK_UPPERCASE);
    }

    /// <summary>Adds a switch that is stored on every press.</summary>
    private void AddToggle(string text, string key, int defaultValue = 0)
    {
        var settings = World.Service<StoredSettings>();
        AddSwitch(text, settings.GetInt(key, defaultValue) != 0, isOn =>
        {
            settings.Set(key, isOn ? 1 : 0);
            settings.Save();
        });
    }

    private void AddSwitch(string text, bool isOn, Action<bool> changed)
    {
        var row = Rows.Make("app/switch");
        row.NeedBelow<Label>(inactiveToo: true).Text = text;
        var toggle = row.NeedBelow<ButtonCheckbox>(inactiveToo: true);
        toggle.Setup(isOn);
        toggle.OnToggled.Add(changed);
    }
}
