using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>The texts of the language that the player reads.</summary>
public sealed class LocalizationManager : Singleton<LocalizationManager>, ITextTable
{
    private const string UserLanguageKey = "userLanguageSetting";

    static LocalizationManager() => LocalizedString.ActiveTexts = static () => World.HasCurrent ? Instance : null;

    /// <summary>Chosen by the player, else the device's, such as "English".</summary>
    public static string ActiveLanguage => World.Current.Service<StoredSettings>().GetText(UserLanguageKey) is { Length: > 0 } chosen
        ? chosen
        : World.Current.Service<Device>().Language;

    public LocalizationData? Data { get; set; }

    public bool TryGet(string key, out string? text)
    {
        text = Data?.Strings.GetValueOrDefault(key)?.Value;
        return text is not null;
    }
}
