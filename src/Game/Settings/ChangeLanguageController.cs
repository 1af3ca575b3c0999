using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Lets the player choose the language of the game. The texts change with the server's next response, without a
/// restart.
/// </summary>
public sealed class ChangeLanguageController : SceneController<ChangeLanguageModel>
{
    private static readonly LocalizedString SWITCHING_LANGUAGE = LocalizedString.Create("SWITCHING_LANGUAGE", "Downloading {0} language settings");
    private static readonly LocalizedString SWITCHING_TO_DEVICE = LocalizedString.Create("SWITCHING_TO_DEVICE", "Using device language ({0})");
    private static readonly LocalizedString LANGUAGE_BUTTON_LABEL = LocalizedString.Create("LANGUAGE_BUTTON_LABEL", "{0}");
    private static readonly LocalizedString LANGUAGE_DEVICE_BUTTON_LABEL = LocalizedString.Create("LANGUAGE_DEVICE_BUTTON_LABEL", "Use device language ({0})");

    private readonly List<SceneObject> _buttons = [];
    private LocalizedString? _format;
    private Routine? _setterCR;

    /// <summary>The text for the current language, with {0} for its name.</summary>
    [Set] public required Label CurrentLanguageLabel { get; init; }

    /// <summary>The template of the language buttons.</summary>
    [Set] public required SceneObject ButtonBlank { get; init; }

    /// <summary>The divider between two buttons. New ones are inserted after it.</summary>
    [Set] public required SceneObject Padding { get; init; }

    private string DeviceLanguage => LocalizationManager.NativeNameForLanguage(World.Service<Device>().Language);

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        Refresh();
        yield break;
    }

    public void OnButtonPress(object? lang)
    {
        if (_setterCR is { Ended: false }) return;
        var language = (string)lang!;
        _setterCR = StartRoutine(SetLanguage(language));
        // The spinner also ends if the player is taken to another screen before the response arrives.
        ChromeManager.Instance.SpinnerWaitForRoutine(_setterCR, 0, language == ""
            ? SWITCHING_TO_DEVICE.Format(DeviceLanguage)
            : SWITCHING_LANGUAGE.Format(LocalizationManager.NativeNameForLanguage(language)));
    }

    private void Refresh()
    {
        SetupNavigationBar();
        RefreshLabel();
        RefreshButtons();
    }

    private void RefreshLabel()
    {
        _format ??= LocalizedString.CreateString(CurrentLanguageLabel.SceneText);
        CurrentLanguageLabel.Text = _format.Format(LocalizationManager.NativeActiveLanguage);
    }

    /// <summary>The device's language comes first, then the others in configuration order.</summary>
    private void RefreshButtons()
    {
        foreach (var button in _buttons) button.Destroy();
        _buttons.Clear();
        ButtonBlank.Active = true;
        foreach (var language in (ConfigManager.Data.LanguagesAvailable ?? []).AsEnumerable().Reverse().Append("")) AddButton(language);
        ButtonBlank.Active = false;
    }

    private void AddButton(string language)
    {
        var button = ButtonBlank.Copy();
        button.NeedBelow<Label>().Text = NameOf(language);
        var press = button.Need<DarkenButton>();
        press.Setup(OnButtonPress, language);
        press.Disabled = language == LocalizationManager.LanguageSetting;
        var space = Padding.Copy();
        foreach (var added in new[] { space, button })
        {
            added.SiblingIndex = Padding.SiblingIndex + 1;
            _buttons.Add(added);
        }
    }

    private string NameOf(string language)
    {
        if (language == "") return LANGUAGE_DEVICE_BUTTON_LABEL.Format(DeviceLanguage);
        var native = LocalizationManager.NativeNameForLanguage(language);
        return native == language ? language : LANGUAGE_BUTTON_LABEL.Format(native);
    }

    private IEnumerator SetLanguage(string language)
    {
        var previousSetting = LocalizationManager.LanguageSetting;
        LocalizationManager.ActiveLanguage = language;
        // Sends an unchanged profile, since every response contains the configuration in the requested language.
        var answer = ThriftServer.Instance.Send(new ProfileEditRequest { Bio = ProfileManager.Player.Bio ?? new("", "", InvitationType.Allow) });
        yield return answer.Blocking();
        if (answer.Failed) LocalizationManager.ActiveLanguage = previousSetting;
        Refresh();
        ChromeManager.Instance.Chrome.GamerHudBar.ForceUpdateLabels();
    }
}
