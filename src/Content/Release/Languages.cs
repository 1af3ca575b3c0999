using System.Reflection;
using System.Text.Json;
using System.Xml.Linq;
using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>The game's texts by language. English texts are in the chapters, translations in content/texts.</summary>
public static class Languages
{
    public const string English = "English";

    private const string Folder = "texts";

    /// <summary>The length of texts that can be ambiguous. Longer ones are clear by themselves.</summary>
    private const int MaxSharedWords = 3;

    /// <summary>Reads the translations of each language except English.</summary>
    public static Dictionary<string, Dictionary<string, string>> Read()
    {
        using var assets = new Assets();
        var folder = Path.Combine(assets.Folder, Folder);
        var languages = new Dictionary<string, Dictionary<string, string>> { [English] = [] };
        if (!Directory.Exists(folder)) return languages;
        foreach (var file in Directory.EnumerateFiles(folder, "*.json").Order(StringComparer.Ordinal))
            languages[Path.GetFileNameWithoutExtension(file)] = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))!;
        return languages;
    }

    /// <summary>Returns all texts that players can read, in English.</summary>
    public static List<LocalizedString> Texts(Data data, Dictionary<string, Dictionary<string, string>> languages) =>
        [.. TextsOf(data), .. TextsOfCode(), .. TextsOfScenes(), .. WordsOf(data, languages), data.Settings.SocialMaxInactiveDisplay.ToLocalizedString()];

    private static IEnumerable<LocalizedString> TextsOf(Data data) =>
        Members.Walk(data).Select(entry => entry.Record).OfType<LocalizedString>().Where(text => text.Key is not null).DistinctBy(text => text.Key);

    /// <summary>Returns the texts that are declared in code.</summary>
    private static IEnumerable<LocalizedString> TextsOfCode() =>
        from assembly in new[] { typeof(GameParts).Assembly, typeof(ShellParts).Assembly, typeof(LocalizedString).Assembly }
        from type in assembly.GetTypes()
        where !type.ContainsGenericParameters
        from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        where field.FieldType == typeof(LocalizedString)
        select (LocalizedString)field.GetValue(null)!;

    /// <summary>Returns the texts of scenes and templates that have no key. Skips samples, which are for developers.</summary>
    private static IEnumerable<LocalizedString> TextsOfScenes()
    {
        using var assets = new Assets();
        return [.. from folder in new[] { "scenes", "templates" }
                   from file in Directory.EnumerateFiles(Path.Combine(assets.Folder, folder), "*.xml", SearchOption.AllDirectories)
                   where !file.Contains("samples", StringComparison.Ordinal)
                   let page = XDocument.Load(file)
                   // A label of the scene is named by its object, or by the way to it.
                   let ids = page.Descendants().Attributes("id").Select(id => id.Value).Append("self").ToHashSet()
                   from element in page.Descendants()
                   where element.Name != "Param" && element.Attribute("doNotLocalize") is null && element.Attribute("key") is null
                   from attribute in element.Attributes()
                   // "label.text" sets the text of a label in a template.
                   where attribute.Name.LocalName.Split('.')[^1] is "text" or "title" or "subtitle" or "caption" or "placeholder" && LocalizedString.HasWords(attribute.Value) && !ids.Contains(attribute.Value.Split('/')[0])
                   // Doubled braces in templates stand for single ones.
                   select LocalizedString.CreateString(folder == "templates" ? attribute.Value.Replace("{{", "{", StringComparison.Ordinal).Replace("}}", "}", StringComparison.Ordinal) : attribute.Value)];
    }

    /// <summary>Returns the texts of template symbols. Other symbols than these two can be ids, so they only count with a translation.</summary>
    private static IEnumerable<LocalizedString> WordsOf(Data data, Dictionary<string, Dictionary<string, string>> languages) =>
        from template in data.Templates
        from word in template.Value
        where (word.SymbolId is "title" or "text" && LocalizedString.HasWords(word.Replacement)) || languages.Values.Any(translations => translations.ContainsKey(word.Replacement))
        select LocalizedString.Create($"Templates.{template.Key}.{word.SymbolId}", word.Replacement);

    /// <summary>Finds a translation by the text's key, or by the English text. Keys of a single word don't count, since "GEAR" is also a text.</summary>
    public static string? Translate(LocalizedString text, Dictionary<string, string> translations) =>
        (text.Key!.All(char.IsLetter) ? null : translations.GetValueOrDefault(text.Key!)) ?? translations.GetValueOrDefault(text.Value ?? "");

    /// <summary>
    /// Lists short texts that several places share, with their translations. A word can have several meanings in English
    /// that need different words in another language: give such a place a translation by its key, which takes precedence.
    /// </summary>
    public static IEnumerable<string> FindSharedWords(Data data)
    {
        var languages = Read();
        foreach (var places in Texts(data, languages).Where(text => LocalizedString.HasWords(text.Value) && text.Value!.Count(char.IsWhiteSpace) < MaxSharedWords).GroupBy(text => text.Value!).OrderBy(places => places.Key, StringComparer.Ordinal))
        {
            var keys = places.Select(text => text.Key!).Where(key => !languages.Values.Any(translations => translations.ContainsKey(key))).Distinct().ToList();
            if (keys.Count < 2) continue;
            var translations = languages.Values.Select(texts => texts.GetValueOrDefault(places.Key)).OfType<string>();
            yield return $"\"{places.Key}\" ({string.Join(", ", translations)}): {string.Join(", ", keys)}";
        }
        foreach (var line in FindCaseVariants(languages)) yield return line;
    }

    /// <summary>Lists texts that differ only in upper case, but not so their translations: "GEAR" and "Gear".</summary>
    private static IEnumerable<string> FindCaseVariants(Dictionary<string, Dictionary<string, string>> languages) =>
        from language in languages
        from variants in language.Value.GroupBy(text => text.Key, StringComparer.OrdinalIgnoreCase)
        where variants.DistinctBy(text => text.Value, StringComparer.OrdinalIgnoreCase).Count() > 1
        select $"{language.Key}: {string.Join(", ", variants.Select(text => $"\"{text.Key}\" is \"{text.Value}\""))}";

    /// <summary>Returns the texts that a file translates more than once. Only the last translation counts.</summary>
    public static IEnumerable<string> FindRepeated(string json)
    {
        using var file = JsonDocument.Parse(json);
        return [.. file.RootElement.EnumerateObject().CountBy(static text => text.Name).Where(static text => text.Value > 1).Select(static text => text.Key)];
    }

    /// <summary>
    /// Finds texts without a translation, and translations that are unused, repeated or lack a placeholder.
    /// </summary>
    public static IEnumerable<string> Check(Data data)
    {
        using var assets = new Assets();
        var languages = Read();
        var texts = Texts(data, languages);
        var used = texts.SelectMany(text => new[] { text.Key, text.Value }).ToHashSet();
        foreach (var text in texts)
            if (TextCheck.Check(text.Value ?? "") is { } problem) yield return $"{text.Key}, \"{text.Value}\": {problem}";
        foreach (var (language, translations) in languages.Where(language => language.Key != English))
        {
            var file = $"content/texts/{language}.json";
            foreach (var text in texts.Where(text => LocalizedString.HasWords(text.Value) && Translate(text, translations) is null).Select(text => text.Value).Distinct())
                yield return $"{file}: there is nothing for \"{text}\"";
            foreach (var text in texts)
                if (Translate(text, translations) is { } translation && TextCheck.Compare(text.Value ?? "", translation) is { } problem)
                    yield return $"{file}: \"{(translations.ContainsKey(text.Key!) ? text.Key : text.Value)}\": \"{translation}\" {problem}";
            foreach (var key in translations.Keys.Where(key => !used.Contains(key)))
                yield return $"{file}: nobody says \"{key}\"";
            foreach (var key in FindRepeated(File.ReadAllText(Path.Combine(assets.Folder, Folder, $"{language}.json"))))
                yield return $"{file}: \"{key}\" is there twice";
        }
    }
}
