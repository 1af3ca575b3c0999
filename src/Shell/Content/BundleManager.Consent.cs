using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Asks the player for consent before large downloads: once for all of them, or for each screen that needs one.
/// </summary>
public partial class BundleManager : IStaticLocalizer
{
    private const string InitialDialogShownKey = "BUNDLE_MANAGER_INITIAL_DIALOG_SHOWN", AutomaticDownloadKey = "BUNDLE_MANAGER_AUTOMATIC_DOWNLOAD";

    private static readonly LocalizedString GigabytesFormat = LocalizedString.CreateString("{0:N1}GB"),
        MegabytesFormat = LocalizedString.CreateString("{0:N1}MB"), KilobytesFormat = LocalizedString.CreateString("{0:N1}KB");

    private ContentDownloadSettings? _contentDownloadSettings;
    private bool _initialDialogShown, _automaticDownload, _readContentChoices;

    /// <summary>While set, no download starts; the sizes of requested bundles are added up instead.</summary>
    private bool _userConsentNeeded;

    private long _userConsentBytes;

    public bool InitialDialogShown
    {
        get => Chosen(ref _initialDialogShown);
        set => Choose(ref _initialDialogShown, InitialDialogShownKey, value);
    }

    /// <summary>Whether the player allows downloads in the background without further prompts.</summary>
    public bool AutomaticDownload
    {
        get => Chosen(ref _automaticDownload);
        set => Choose(ref _automaticDownload, AutomaticDownloadKey, value);
    }

    /// <summary>Whether the player has seen the initial download dialog.</summary>
    public bool IsInitialDialogDone => _contentDownloadSettings is not { ShowInitialDialog: true } || InitialDialogShown;

    private bool IsOngoingDialogDone => _contentDownloadSettings is not { ShowOngoingDialog: true } || AutomaticDownload;

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    /// <summary>Resets the choices, so that the next start of the game asks again.</summary>
    public static void ForgetContentChoices()
    {
        Settings.Delete(InitialDialogShownKey);
        Settings.Delete(AutomaticDownloadKey);
    }

    /// <summary>Call it before the next screen requests its assets.</summary>
    public void BeginSceneTransitionRequests()
    {
        _userConsentBytes = 0;
        // The player can't be asked before the profile is loaded.
        _userConsentNeeded = _contentDownloadSettings is not null && ProfileManager.Player is not null && !(IsInitialDialogDone && IsOngoingDialogDone);
    }

    /// <summary>
    /// Call it after the next screen has requested all its assets and the previous screen has released its own.
    /// </summary>
    public void EndSceneTransitionRequests()
    {
        if (!_userConsentNeeded) return;
        if (_userConsentBytes <= _contentDownloadSettings!.OngoingThresholdBytes) GiveConsent();
        else if (IsInitialDialogDone) AskAgain();
        else
        {
            var settings = _contentDownloadSettings;
            Ask(settings.InitialTitle, settings.InitialBody, settings.InitialButton, settings.InitialAutomaticDisplay, () =>
            {
                InitialDialogShown = true;
                AskAgain();
            });
        }
    }

    public static string FormatSizeString(long bytes) => bytes switch
    {
        > 1 << 30 => GigabytesFormat.Format(bytes / 1024f / 1024 / 1024),
        > 124 << 10 => MegabytesFormat.Format(bytes / 1024f / 1024),
        _ => KilobytesFormat.Format(bytes / 1024f),
    };

    private void AskAgain()
    {
        var settings = _contentDownloadSettings!;
        if (IsOngoingDialogDone) GiveConsent();
        else Ask(settings.OngoingTitle, settings.OngoingBody, settings.OngoingButton, settings.OngoingAutomaticDisplay, GiveConsent);
    }

    private void GiveConsent()
    {
        _userConsentNeeded = false;
        StartBundles();
    }

    private void Ask(LocalizedString title, LocalizedString body, LocalizedString button, LocalizedString automatic, Action answered)
    {
        var text = body.Format(FormatSizeString(_userConsentBytes), FormatSizeString(_contentDownloadSettings!.TotalDownloadBytes));
        var question = AlertViewPopupModel.OneChoiceWithCheckbox($"{title}", text, $"{button}", _ =>
        {
            PopupManager.Instance.PopPopup();
            answered();
        }, $"{automatic}", AutomaticDownload, isTicked => AutomaticDownload = isTicked);
        question.DisableScrimTapDefaultActions = true;
        PopupManager.Instance.LoadPopup(question);
    }

    private bool Chosen(ref bool choice)
    {
        if (!_readContentChoices) ReadContentChoices();
        return choice;
    }

    private void Choose(ref bool choice, string key, bool value)
    {
        if (Chosen(ref choice) == value) return;
        Settings.Set(key, value ? 1 : 0);
        choice = value;
    }

    /// <summary>Players from before the consent dialog count as having agreed.</summary>
    private void ReadContentChoices()
    {
        var player = ProfileManager.Player
            ?? throw new InvalidOperationException("Attempt to use ReadContentChoices before profile is loaded (profile influences default values)");
        if (!Settings.Has(InitialDialogShownKey) || !Settings.Has(AutomaticDownloadKey))
        {
            var threshold = _contentDownloadSettings?.PlayerRankThreshold ?? 0;
            var isAbove = threshold >= 1 && player.Stats?.Level >= threshold;
            World.Current.Log.Warning($"Initializing ContentChoices. Player rank {(isAbove ? "above" : "below")} threshold");
            Settings.Set(InitialDialogShownKey, isAbove ? 1 : 0);
            Settings.Set(AutomaticDownloadKey, isAbove || _contentDownloadSettings is { AutomaticDefault: true } ? 1 : 0);
        }
        (_initialDialogShown, _automaticDownload) = (Settings.GetInt(InitialDialogShownKey) > 0, Settings.GetInt(AutomaticDownloadKey) > 0);
        _readContentChoices = true;
    }
}
