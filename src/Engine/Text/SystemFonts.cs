using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Finds the system's fonts for characters that the game's own fonts lack. The drawing library can do this everywhere but on
/// Linux, where fontconfig has to be asked. Without it, there are no such fonts.
/// </summary>
internal static partial class SystemFonts
{
    private const string Library = "libfontconfig.so.1";
    private const int MatchPattern = 0;

    public static SKTypeface? Find(int codePoint)
    {
        if (!OperatingSystem.IsLinux()) return SKFontManager.Default.MatchCharacter(codePoint);
        try { return FindOnLinux(codePoint); }
        catch (DllNotFoundException) { return null; }
    }

    private static SKTypeface? FindOnLinux(int codePoint)
    {
        var wanted = FcNameParse($"sans-serif:charset={codePoint:x}");
        if (wanted == 0) return null;
        FcConfigSubstitute(0, wanted, MatchPattern);
        FcDefaultSubstitute(wanted);
        var found = FcFontMatch(0, wanted, out _);
        FcPatternDestroy(wanted);
        if (found == 0) return null;
        var isFile = FcPatternGetString(found, "file", 0, out var path) == 0;
        // The font's place in the file, and the style of a variable font in the upper half.
        _ = FcPatternGetInteger(found, "index", 0, out var index);
        var face = isFile ? SKTypeface.FromFile(Marshal.PtrToStringUTF8(path), index) : null;
        FcPatternDestroy(found);
        if (face is null) return null;
        // The best match may lack the character too.
        using var font = face.ToFont();
        if (font.ContainsGlyph(codePoint)) return face;
        face.Dispose();
        return null;
    }

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FcNameParse(string name);

    [LibraryImport(Library)]
    private static partial int FcConfigSubstitute(nint config, nint pattern, int kind);

    [LibraryImport(Library)]
    private static partial void FcDefaultSubstitute(nint pattern);

    [LibraryImport(Library)]
    private static partial nint FcFontMatch(nint config, nint pattern, out int result);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int FcPatternGetString(nint pattern, string name, int position, out nint value);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int FcPatternGetInteger(nint pattern, string name, int position, out int value);

    [LibraryImport(Library)]
    private static partial void FcPatternDestroy(nint pattern);
}
