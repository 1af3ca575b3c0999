using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The settings: volume, resolution, language, notifications, support and legal texts.</summary>
public sealed partial class SettingsSceneController : SceneController<SettingsSceneModel>, IRectChanged
{
    private static readonly LocalizedString SETTINGS_VERSION_FORMAT = LocalizedString.Create("SETTINGS_VERSION_FORMAT", "Version: {0} ({1}, {2})");
    private static readonly LocalizedString SETTINGS_GAMERID_FORMAT = LocalizedString.Create("SETTINGS_GAMERID_FORMAT", "Your ID: {0}");

    [Set] public required Slider MusicVolumeSlider { get; init; }
    [Set] public required Slider EffectsVolumeSlider { get; init; }

    /// <summary>When checked, the game plays no music.</summary>
    [Set] public required ButtonCheckbox UseGamerMusicCheckbox { get; init; }

    [Set] public required ButtonCheckbox HighResolutionCheckbox { get; init; }
    [Set] public required ButtonCheckbox AutomaticDownloadCheckbox { get; init; }
    [Set] public required Label AutomaticDownloadLabel { get; init; }
    [Set] public required SceneObject AutomaticDownloadRow { get; init; }

    /// <summary>Visible only if one of its buttons is.</summary>
    [Set] public required SceneObject AccountRow { get; init; }

    /// <summary>Visible only while the player has a change of name left.</summary>
    [Set] public required SceneObject ChangeNameButton { get; init; }

    /// <summary>Visible only if notifications are supported and not enabled yet.</summary>
    [Set] public required DarkenButton EnablePushButton { get; init; }

    [Set] public required SceneObject SoftwareLicensing { get; init; }
    [Set] public required SceneObject DeleteAccountButton { get; init; }
    [Set] public required Label VersionText { get; init; }

    /// <summary>The name of the server, for developers.</summary>
    [Set] public required Label SpecNameText { get; init; }

    [Set] public required Label GamerIdText { get; init; }

    [Set] public required QKScrollRect ScrollRect { get; init; }

    /// <summary>Fills a short page, so that its last row is at the bottom.</summary>
    [Set] public required LayoutElement FlexiblePadding { get; init; }

    private static LegalSettings Legal => ConfigManager.Data.LegalSettings!;

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    /// <summary>Also saves, since that must happen even when the game is closed on this screen.</summary>
    protected override void OnDisabled()
    {
        ProfileManager.Instance.Updated -= OnProfileUpdated;
        AudioManager.Instance.SaveMusicPreferences();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        MusicVolumeSlider.OnChanged.Add(OnMusicSliderValueChanged);
        EffectsVolumeSlider.OnChanged.Add(OnEffectsSliderValueChanged);
        UseGamerMusicCheckbox.OnToggled.Add(OnMusicTogglePressed);
        HighResolutionCheckbox.OnToggled.Add(OnResolutionTogglePressed);
        AutomaticDownloadCheckbox.OnToggled.Add(OnAutomaticDownloadTogglePressed);
    }

    public override IEnumerator SetupLayout()
    {
        var audio = AudioManager.Instance;
        audio.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();

        MusicVolumeSlider.Value = audio.MusicVolume;
        // Only the menu of a battle switches all sounds off, but players look for them here.
        EffectsVolumeSlider.Value = audio.EffectsEnabled ? audio.EffectsVolume / AudioManager.EFFECTS_VOLUME_MAX : 0;
        UseGamerMusicCheckbox.Setup(!audio.MusicEnabled);
        HighResolutionCheckbox.Setup(QualityManager.Instance.HighResolution);
        AutomaticDownloadCheckbox.Setup(BundleManager.Instance.AutomaticDownload);
        AutomaticDownloadLabel.Text = $"{ConfigManager.Data.AndroidDownloadSettings?.SettingsAutomaticDisplay}";
        AutomaticDownloadRow.Active = AutomaticDownloadLabel.Text != "";
        SoftwareLicensing.Active = !string.IsNullOrEmpty(Legal.SoftwareLicensingUrl);
        DeleteAccountButton.Active = ConfigManager.Data.Settings.AllowAccountDeletion.Contains(AppInfo.Platform);
        SetupAccountRow();
        SetupLinkAccountButton();

        SpecNameText.Text = DebugOptions.ShowDebugOptions ? ServerAddress.ChosenName : "";
        VersionText.Text = SETTINGS_VERSION_FORMAT.Format(AppInfo.Version, ConfigManager.Version, AppInfo.BuildNumber);
        GamerIdText.Text = SETTINGS_GAMERID_FORMAT.Format(AppInfo.GetGamerId());
        FillPage();
        yield break;
    }

    /// <summary>The player may have enabled notifications or changed the name in the modal.</summary>
    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        SetupAccountRow();
        yield break;
    }

    public void OnMusicSliderValueChanged(float value) => AudioManager.Instance.MusicVolume = value;

    /// <summary>Also switches the sounds on again, and plays one as a preview of the volume.</summary>
    public void OnEffectsSliderValueChanged(float value)
    {
        (AudioManager.Instance.EffectsEnabled, AudioManager.Instance.EffectsVolume) = (true, value * AudioManager.EFFECTS_VOLUME_MAX);
        AudioManager.Instance.PlayInterface(InterfaceSound.Press);
    }

    public void OnMusicTogglePressed(bool isChecked)
    {
        AudioManager.Instance.MusicEnabled = !isChecked;
        AudioManager.Instance.SaveMusicPreferences();
    }

    public void OnResolutionTogglePressed(bool isChecked) => QualityManager.Instance.HighResolution = isChecked;

    public void OnAutomaticDownloadTogglePressed(bool isChecked) => BundleManager.Instance.AutomaticDownload = isChecked;

    public void OnLanguageSettingsPressed() => SceneManager.Instance.PushScene(new ChangeLanguageModel());

    public void OnCustomerSupportPressed() => ErrorPopup.OpenSupportUrl(popup: false);

    public void OnChangeNameButtonPressed() => ModalManager.Instance.PushModal(new ChangePlayerDisplayModel());

    public void OnEnablePushPressed()
    {
        UserPromptUtils.Instance.CreateUserPrompt(ConfigManager.Data.TutorialOverrides.NotificationPromptId);
        EnablePushButton.Disabled = true;
    }

    public void OnTermsOfServicePressed() => URLHelper.OpenURL(Legal.TermsOfServiceUrl);

    public void OnPrivacyPolicyPressed() => URLHelper.OpenURL(Legal.PrivacyPolicyUrl);

    public void OnSoftwareLicensingPressed() => URLHelper.OpenURL(Legal.SoftwareLicensingUrl);

    public void ShowAccountDeletionModal() => ModalManager.Instance.PushModal(new DeleteAccountModalModel());

    public void OnAppInfoPressed() => ModalManager.Instance.PushModal(new AppInfoModalModel());

    private void OnProfileUpdated(Profile.Player changes) => SetupAccountRow();

    private void SetupAccountRow()
    {
        ChangeNameButton.Active = ProfileManager.Player.GetCurrency(ConfigManager.Data.Settings.AvailableRenamesCurrencyId) is { Amount: > 0 };
        EnablePushButton.Object.Active = UserPromptUtils.Instance.ClientCanShowNotificationsPrompt()
            && World.Service<StoredSettings>().GetInt(NotificationManager.PREF_KEY_PUSH_NOTIFICATION) != 1;
        EnablePushButton.Disabled = false;
        AccountRow.Active = ChangeNameButton.Active || EnablePushButton.Object.Active;
        FillPage();
    }

    void IRectChanged.RectChanged() => FillPage();

    private void FillPage()
    {
        FlexiblePadding.PreferredHeight = 0;
        World.Layout.Rebuild(ScrollRect.Content);
        FlexiblePadding.PreferredHeight = Math.Max(0, ScrollRect.Rect.Height - ScrollRect.Content.Height);
        ScrollRect.Vertical = FlexiblePadding.PreferredHeight == 0;
    }
}
