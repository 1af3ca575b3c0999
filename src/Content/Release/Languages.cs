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

    private const string Folder = "texts", French = "French";

    /// <summary>The length of texts that can be ambiguous. Longer ones are clear by themselves.</summary>
    private const int MaxSharedWords = 3;

    public static Dictionary<string, Dictionary<string, string>> Read(ICollection<FileProblem>? problems = null)
    {
        using var assets = new Assets();
        return Read(assets, problems);
    }

    /// <summary>Reads the translations of each language except English.</summary>
    /// <param name="problems">Collects files that can't be read, and their languages are left out. Without it, they raise an exception.</param>
    public static Dictionary<string, Dictionary<string, string>> Read(Assets assets, ICollection<FileProblem>? problems)
    {
        var folder = Path.Combine(assets.Folder, Folder);
        var languages = new Dictionary<string, Dictionary<string, string>> { [English] = [] };
        if (!Directory.Exists(folder)) return languages;
        foreach (var file in Directory.EnumerateFiles(folder, "*.json").Order(StringComparer.Ordinal))
        {
            try { languages[Path.GetFileNameWithoutExtension(file)] = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))!; }
            catch (JsonException error)
            {
                var problem = FileProblem.From($"{Folder}/{Path.GetFileName(file)}", error);
                if (problems is null) throw new BrokenFileException([problem]);
                problems.Add(problem);
            }
        }
        return languages;
    }

    /// <summary>Returns all texts that players can read, in English.</summary>
    /// <param name="problems">Collects scenes that can't be read, and they are left out. Without it, they raise an exception.</param>
    public static List<LocalizedString> Texts(Data data, Dictionary<string, Dictionary<string, string>> languages, ICollection<FileProblem>? problems = null) =>
        [.. TextsOf(data), .. TextsOfCode(), .. TextsOfScenes(problems), .. WordsOf(data, languages),
            data.Settings.SocialMaxInactiveDisplay.ToLocalizedString()];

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
    private static IEnumerable<LocalizedString> TextsOfScenes(ICollection<FileProblem>? problems)
    {
        using var assets = new Assets();
        return [.. from page in PageFiles.Read(assets, problems)
                   where !page.File.Contains("samples", StringComparison.Ordinal)
                   // A label of the scene is named by its object, or by the way to it.
                   let ids = page.Elements.Attributes("id").Select(id => id.Value).Append("self").ToHashSet()
                   from element in page.Elements
                   where element.Name != "Param" && element.Attribute("doNotLocalize") is null && element.Attribute("key") is null
                   from attribute in element.Attributes()
                   // "label.text" sets the text of a label in a template.
                   where attribute.Name.LocalName.Split('.')[^1] is "text" or "title" or "subtitle" or "caption" or "placeholder"
                       && LocalizedString.HasWords(attribute.Value) && !ids.Contains(attribute.Value.Split('/')[0])
                   // Doubled braces in templates stand for single ones.
                   select LocalizedString.CreateString(page.File.StartsWith("templates/", StringComparison.Ordinal)
                       ? attribute.Value.Replace("{{", "{", StringComparison.Ordinal).Replace("}}", "}", StringComparison.Ordinal)
                       : attribute.Value)];
    }

    /// <summary>Returns the texts of template symbols. Other symbols than these two can be ids, so they only count with a translation.</summary>
    private static IEnumerable<LocalizedString> WordsOf(Data data, Dictionary<string, Dictionary<string, string>> languages) =>
        from template in data.Templates
        from word in template.Value
        where (word.SymbolId is "title" or "text" && LocalizedString.HasWords(word.Replacement))
            || languages.Values.Any(translations => translations.ContainsKey(word.Replacement))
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
        foreach (var places in Texts(data, languages)
            .Where(text => LocalizedString.HasWords(text.Value) && text.Value!.Count(char.IsWhiteSpace) < MaxSharedWords)
            .GroupBy(text => text.Value!).OrderBy(places => places.Key, StringComparer.Ordinal))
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
    /// Finds texts without a translation, and translations that are unused, repeated or invalid.
    /// </summary>
    public static IEnumerable<string> Check(Data data)
    {
        using var assets = new Assets();
        var broken = new List<FileProblem>();
        var languages = Read(broken);
        foreach (var problem in broken) yield return $"content/{problem}";
        var unread = new List<FileProblem>();
        var texts = Texts(data, languages, unread);
        var used = texts.SelectMany(text => new[] { text.Key, text.Value }).ToHashSet();
        foreach (var text in texts)
            if (TextCheck.Check(text.Value ?? "") is { } problem) yield return $"{text.Key}, \"{text.Value}\": {problem}";
        foreach (var (language, translations) in languages)
            foreach (var problem in FindLongLetters(data, language, translations)) yield return problem;
        foreach (var (language, translations) in languages.Where(language => language.Key != English))
        {
            var file = $"content/texts/{language}.json";
            foreach (var text in texts.Where(text => LocalizedString.HasWords(text.Value) && Translate(text, translations) is null)
                .Select(text => text.Value).Distinct())
                yield return $"{file}: there is nothing for \"{text}\"";
            foreach (var text in texts)
                if (Translate(text, translations) is { } translation && TextCheck.Compare(text.Value ?? "", translation) is { } problem)
                    yield return $"{file}: \"{(translations.ContainsKey(text.Key!) ? text.Key : text.Value)}\": \"{translation}\" {problem}";
            foreach (var (key, translation) in translations)
                if (language == French && TextCheck.BreaksFrenchPunctuation(translation))
                    yield return $"{file}: \"{key}\": \"{translation}\" needs no-break spaces (U+00A0) at its punctuation marks";
            foreach (var key in translations.Keys.Where(key => unread.Count == 0 && !used.Contains(key)))
                yield return $"{file}: nobody says \"{key}\"";
            foreach (var key in FindRepeated(File.ReadAllText(Path.Combine(assets.Folder, Folder, $"{language}.json"))))
                yield return $"{file}: \"{key}\" is there twice";
        }
    }

    /// <summary>Finds letters to removed members that don't fit into their field if the guild has a long name. Its leader couldn't send them.</summary>
    private static IEnumerable<string> FindLongLetters(Data data, string language, Dictionary<string, string> translations)
    {
        var settings = data.GuildSettings;
        foreach (var id in settings.KickPresetMessages ?? [])
        {
            if (data.PresetMessages?.GetValueOrDefault(id)?.Body is not { Key: not null } body) continue;
            var letter = (Translate(body, translations) ?? body.Value ?? "")
                .Replace("{GuildName}", new('W', settings.MaxDisplayLength), StringComparison.Ordinal);
            if (TextUtil.CharacterCount(letter) is var length && length > settings.KickMessageMaxLength)
                yield return $"PresetMessages[{id}].Body: in {language} it has up to {length} characters, and {settings.KickMessageMaxLength} fit";
        }
    }
}
