using System.Globalization;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// The texts of the current language, and the language setting. Languages are identified by their English names.
/// </summary>
public sealed class LocalizationManager : Singleton<LocalizationManager>, ITextTable
{
    [PlayerPref] private const string UserLanguageKey = "userLanguageSetting";

    static LocalizationManager() => LocalizedString.ActiveTexts = static () => World.HasCurrent ? Instance : null;

    /// <summary>Empty if the device's language is used.</summary>
    public static string LanguageSetting => Settings.GetHeader(UserLanguageKey);

    /// <summary>
    /// The player's choice, or else the device's language. After a change, the texts are updated with the server's
    /// next response.
    /// </summary>
    public static string ActiveLanguage
    {
        get => LanguageSetting is { Length: > 0 } chosen ? chosen : World.Current.Service<Device>().Language;
        set
        {
            if (value == "") Settings.Delete(UserLanguageKey);
            else Settings.Set(UserLanguageKey, value);
            Settings.Save();
        }
    }

    public static string NativeActiveLanguage => NativeNameForLanguage(ActiveLanguage);

    /// <summary>
    /// Setting a new table immediately updates all visible texts. Numbers, dates and upper case follow its language,
    /// whatever the system's is.
    /// </summary>
    public LocalizationData? Data
    {
        get;
        set
        {
            field = value;
            if (value is not null) CultureInfo.CurrentCulture = LanguageCultures.Find(value.Language) ?? CultureInfo.InvariantCulture;
            foreach (var scene in World.Scenes)
                foreach (var label in scene.Root.GetAllBelow<Label>(inactiveToo: true))
                    _ = label.Text;
        }
    }

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    /// <summary>
    /// Returns "Deutsch" for "German". Languages that the system doesn't know keep their English name.
    /// </summary>
    public static string NativeNameForLanguage(string englishName) =>
        LanguageCultures.Find(englishName) is { } found ? found.TextInfo.ToTitleCase(found.NativeName) : englishName;

    public bool TryGet(string key, out string? text)
    {
        text = Data?.Strings.GetValueOrDefault(key)?.Value;
        return text is not null;
    }

    /// <summary>Returns the text for a key, or an empty string if there is none.</summary>
    public string Get(string key)
    {
        if (TryGet(key, out var text)) return text!;
        if (Data is not null) World.Log.Warning($"Localization did not contain legacy key:{key}");
        return "";
    }
}
