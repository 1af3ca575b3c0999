using System.Globalization;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>The texts of the language that the player reads, and which language that is. Languages go by their English names.</summary>
public sealed class LocalizationManager : Singleton<LocalizationManager>, ITextTable
{
    private const string UserLanguageKey = "userLanguageSetting";

    static LocalizationManager() => LocalizedString.ActiveTexts = static () => World.HasCurrent ? Instance : null;

    /// <summary>Empty while the player leaves the choice to the device.</summary>
    public static string LanguageSetting => Settings.GetText(UserLanguageKey);

    /// <summary>
    /// The player's choice, else the device's language. After a change the texts follow with the next answer of the server.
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

    /// <summary>A new table shows at once, in whatever stands on the stage.</summary>
    public LocalizationData? Data
    {
        get;
        set
        {
            field = value;
            foreach (var scene in World.Scenes)
                foreach (var label in scene.Root.GetAllBelow<Label>(inactiveToo: true))
                    _ = label.Text;
        }
    }

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    /// <summary>"Deutsch" for "German". A language that the machine does not know keeps its English name.</summary>
    public static string NativeNameForLanguage(string englishName) =>
        CultureInfo.GetCultures(CultureTypes.AllCultures).FirstOrDefault(culture => culture.EnglishName == englishName) is { } found
            ? found.TextInfo.ToTitleCase(found.NativeName)
            : englishName;

    public bool TryGet(string key, out string? text)
    {
        text = Data?.Strings.GetValueOrDefault(key)?.Value;
        return text is not null;
    }

    /// <summary>For who has nothing but a key: empty if there is no such text.</summary>
    public string Get(string key)
    {
        if (TryGet(key, out var text)) return text!;
        if (Data is not null) World.Log.Warning($"Localization did not contain legacy key:{key}");
        return "";
    }
}
