using System.Reflection;
using System.Text.Json;
using System.Xml.Linq;
using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>What the game says in which language: English stands in the chapters, all others have a file in content/texts.</summary>
public static class Languages
{
    public const string English = "English";

    private const string Texts = "texts";

    /// <summary>The translations of each language. English has none.</summary>
    public static Dictionary<string, Dictionary<string, string>> Read()
    {
        using var assets = new Assets();
        var folder = Path.Combine(assets.Folder, Texts);
        var languages = new Dictionary<string, Dictionary<string, string>> { [English] = [] };
        if (!Directory.Exists(folder)) return languages;
        foreach (var file in Directory.EnumerateFiles(folder, "*.json").Order(StringComparer.Ordinal))
            languages[Path.GetFileNameWithoutExtension(file)] = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))!;
        return languages;
    }

    /// <summary>All texts of the book, each once.</summary>
    public static List<LocalizedString> TextsOf(Data data) =>
        [.. Members.Walk(data).Select(entry => entry.Record).OfType<LocalizedString>().Where(text => text.Key is not null).DistinctBy(text => text.Key)];

    /// <summary>What the game's code says by itself.</summary>
    public static IEnumerable<LocalizedString> TextsOfCode() =>
        from type in typeof(LocalizationManager).Assembly.GetTypes()
        where !type.ContainsGenericParameters
        from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        where field.FieldType == typeof(LocalizedString)
        select (LocalizedString)field.GetValue(null)!;

    /// <summary>What stands in scenes and templates without a key. Those of samples are for developers.</summary>
    public static IEnumerable<LocalizedString> TextsOfScenes()
    {
        using var assets = new Assets();
        return [.. from folder in new[] { "scenes", "templates" }
                   from file in Directory.EnumerateFiles(Path.Combine(assets.Folder, folder), "*.xml", SearchOption.AllDirectories)
                   where !file.Contains("samples", StringComparison.Ordinal)
                   let page = XDocument.Load(file)
                   let ids = page.Descendants().Attributes("id").Select(id => id.Value).ToHashSet()
                   from element in page.Descendants()
                   where element.Name != "Param" && element.Attribute("doNotLocalize") is null && element.Attribute("key") is null
                   from attribute in element.Attributes()
                   where attribute.Name.LocalName is "text" or "placeholder" && LocalizedString.HasWords(attribute.Value) && !ids.Contains(attribute.Value)
                   select LocalizedString.CreateString(attribute.Value)];
    }

    /// <summary>What templates say to players. Their words are ids and numbers too: texts are those that have a translation.</summary>
    public static IEnumerable<LocalizedString> WordsOf(Data data, Dictionary<string, string> translations) =>
        from template in data.Templates
        from word in template.Value
        where translations.ContainsKey(word.Replacement)
        select LocalizedString.Create($"Templates.{template.Key}.{word.SymbolId}", word.Replacement);

    /// <summary>A translation is found by the text's key, or by its English words.</summary>
    public static string? Translate(LocalizedString text, Dictionary<string, string> translations) =>
        translations.GetValueOrDefault(text.Key!) ?? translations.GetValueOrDefault(text.Value ?? "");

    /// <summary>What players would read in English although they have chosen another language.</summary>
    public static IEnumerable<string> Missing(Data data) =>
        (from language in Read()
         where language.Key != English
         from text in TextsOf(data).Concat(TextsOfCode()).Concat(TextsOfScenes())
         where LocalizedString.HasWords(text.Value) && Translate(text, language.Value) is null
         select $"content/texts/{language.Key}.json: there is nothing for \"{text.Value}\"").Distinct();
}
