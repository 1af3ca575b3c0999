using System.Net;
using Microsoft.AspNetCore.Http;

namespace QV.Server;

/// <summary>
/// The pages that players open from the game: terms, privacy, licences, help, news and credits. "German/help" is the text
/// "help.German.html" in a common frame.
/// </summary>
internal static class HousePages
{
    private const string English = "English";

    private const string Style = """
        body { font: 18px/1.55 Georgia, serif; color: #3b2a25; background: #efe3cb; margin: 0 }
        main { max-width: 34em; margin: 2em auto; padding: 1em 2.5em 2em; background: #fffaf0; border-radius: 12px; box-shadow: 0 3px 14px #3b2a2540 }
        h1, h2 { color: #8c2f39; line-height: 1.2 } h2 { font-size: 1.15em; margin: 1.5em 0 -.6em } a { color: #1f6f68 } li { margin: .4em 0 }
        """;

    /// <summary>Returns null if there is no such page. Pages that aren't translated are shown in English.</summary>
    /// <param name="facts">The technical details that the support page lists, so that players can copy them.</param>
    public static string? Write(string path, IQueryCollection facts)
    {
        if (path.Split('/') is not [var language, var name]) return null;
        if ((Read($"{name}.{language}") ?? Read($"{name}.{English}")) is not { } text) return null;
        var lines = name == "support" ? string.Concat(facts.Select(static fact => $"<li>{WebUtility.HtmlEncode($"{fact.Key}: {fact.Value}")}")) : "";
        return $"""
            <!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Vantorial</title>
            <style>{Style}</style>
            <main>{text}{Read(name)}{(lines == "" ? "" : $"<ul>{lines}</ul>")}</main>
            """;
    }

    private static string? Read(string name)
    {
        using var file = typeof(HousePages).Assembly.GetManifestResourceStream($"{name}.html");
        if (file is null) return null;
        using var reader = new StreamReader(file);
        return reader.ReadToEnd();
    }
}
