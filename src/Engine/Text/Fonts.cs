using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>The fonts of the game. Font files are loaded on first use.</summary>
public sealed class Fonts : IDisposable
{
    private const char Joiner = '\u200d';

    private static readonly (int Weight, string Name)[] Weights =
        [(300, "Light"), (400, "Regular"), (500, "Medium"), (600, "SemiBold"), (700, "Bold"), (800, "ExtraBold")];

    private readonly ConcurrentDictionary<string, Typeface> _faces = new();
    private readonly ConcurrentDictionary<(FontFace, int, bool), Typeface> _found = new();

    /// <summary>System fonts for characters that the game's fonts lack, or null if there is none.</summary>
    private readonly ConcurrentDictionary<int, Typeface?> _foreign = new();

    public string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "fonts");

    internal Typeface Find(FontFace face, int weight, bool italic) =>
        _found.GetOrAdd((face, weight, italic), static (key, fonts) => fonts.Search(key.Item1, key.Item2, key.Item3), this);

    private Typeface Search(FontFace face, int weight, bool italic)
    {
        var nearest = Weights.MinBy(candidate => Math.Abs(candidate.Weight - weight)).Name;
        var family = face == FontFace.Condensed ? "OpenSans_Condensed" : "OpenSans";
        var style = italic ? nearest == "Regular" ? "Italic" : $"{nearest}Italic" : nearest;
        return Load($"{family}-{style}.ttf");
    }

    /// <summary>Returns a font with that character, or one that shows a placeholder box.</summary>
    /// <param name="letter">May consist of several code points.</param>
    internal Typeface ForLetter(Typeface preferred, int weight, ReadOnlySpan<char> letter)
    {
        // Joined emoji need a font with all of them. Hearts, which often come first, are also in fonts without emoji.
        Rune.DecodeFromUtf16(letter[(letter.TrimEnd(Joiner).LastIndexOf(Joiner) + 1)..], out var rune, out _);
        var codePoint = rune.Value;
        if (codePoint < 0x80 || preferred.Has(codePoint)) return preferred;
        var fallback = Load(weight < 600 ? "Roboto-Regular.ttf" : "Roboto-Bold.ttf");
        return fallback.Has(codePoint) ? fallback : _foreign.GetOrAdd(codePoint, FindInSystem) ?? fallback;
    }

    /// <summary>Whether the game's own fonts have the character, so that it shows on all machines.</summary>
    public bool Has(int codePoint) => Find(FontFace.Normal, 400, italic: false).Has(codePoint) || Load("Roboto-Regular.ttf").Has(codePoint);

    /// <summary>Whether one font on this machine, of the game or the system, has all characters of the text.</summary>
    public bool CanShow(string text)
    {
        var face = ForLetter(Find(FontFace.Normal, 400, italic: false), 400, text);
        return text.EnumerateRunes().All(rune =>
            Rune.GetUnicodeCategory(rune) is UnicodeCategory.Format or UnicodeCategory.NonSpacingMark || face.Has(rune.Value));
    }

    public void Dispose()
    {
        foreach (var face in _faces.Values) face.Dispose();
    }

    private Typeface Load(string file) => _faces.GetOrAdd(file, static (file, folder) =>
    {
        var path = Path.Combine(folder, file);
        return new(SKTypeface.FromFile(path) ?? throw new FileNotFoundException($"there is no font {path}"));
    }, Folder);

    private Typeface? FindInSystem(int codePoint) =>
        SystemFonts.Find(codePoint) is { } found ? _faces.GetOrAdd(found.FamilyName, _ => new(found)) : null;
}
