using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the player choose the language of all texts. They change with the server's next answer, while the game goes on.</summary>
public sealed class ChangeLanguageController : SceneController<ChangeLanguageModel>
{
    private static readonly LocalizedString SWITCHING_LANGUAGE = LocalizedString.Create("SWITCHING_LANGUAGE", "Downloading {0} language settings");
    private static readonly LocalizedString SWITCHING_TO_DEVICE = LocalizedString.Create("SWITCHING_TO_DEVICE", "Using device language ({0})");
    private static readonly LocalizedString LANGUAGE_BUTTON_LABEL = LocalizedString.Create("LANGUAGE_BUTTON_LABEL", "{0}");
    private static readonly LocalizedString LANGUAGE_DEVICE_BUTTON_LABEL = LocalizedString.Create("LANGUAGE_DEVICE_BUTTON_LABEL", "Use device language ({0})");

    private readonly List<SceneObject> _buttons = [];
    private LocalizedString? _format;
    private Routine? _setterCR;

    /// <summary>Names the language at "{0}".</summary>
    [Set] public required Label CurrentLanguageLabel { get; init; }

    /// <summary>The button of every language is a copy of it.</summary>
    [Set] public required SceneObject ButtonBlank { get; init; }

    /// <summary>Between two buttons. New ones go right behind it.</summary>
    [Set] public required SceneObject Padding { get; init; }

    private string DeviceLanguage => LocalizationManager.NativeNameForLanguage(World.Service<Device>().Language);

    public override IEnumerator SetupLayout()
    {
        Refresh();
        yield break;
    }

    public void OnButtonPress(object? lang)
    {
        if (_setterCR is { Ended: false }) return;
        var language = (string)lang!;
        _setterCR = StartRoutine(SetLanguage(language));
        // It also goes when the player is led elsewhere before the answer comes.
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

    /// <summary>The device's language comes first, then all others in the order of the configuration.</summary>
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
        button.GetBelow<Label>()!.Text = NameOf(language);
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
        var former = LocalizationManager.LanguageSetting;
        using (BlockableEventSystem.Instance.SceneInputBlocker())
        {
            LocalizationManager.ActiveLanguage = language;
            // It changes nothing, but every answer brings the configuration in the language that was asked in.
            var answer = ThriftServer.Instance.Send(new ProfileEditRequest { Bio = ProfileManager.Player!.Bio ?? new("", "", InvitationType.Allow) });
            while (!answer.Done) yield return null;
            if (answer.Failed) LocalizationManager.ActiveLanguage = former;
        }
        Refresh();
        ChromeManager.Instance.Chrome!.GamerHudBar.ForceUpdateLabels();
    }
}
