using System.Security.Cryptography;
using QV.Config;
using QV.Server;
using QV.Wire;

namespace QV.Content;

/// <summary>
/// Packs a book into a folder that the server publishes: one configuration file per language, named by its hash.
/// The list of files is written last and atomically, so that a running server finds either the old release or the new one.
/// </summary>
public sealed class ReleaseWriter(string folder)
{
    private const string List = "release.bin";

    /// <returns>The version, which counts the changes in this folder.</returns>
    public int Write(Book book)
    {
        Directory.CreateDirectory(folder);
        var languages = Languages.Read();
        var texts = Languages.Texts(book.Data, languages);
        var original = book.Data.LocalizationData;
        book.Data.LanguagesAvailable = [.. languages.Keys];
        var files = new OrderedMap<string, string>();
        foreach (var (language, translations) in languages)
        {
            book.Data.LocalizationData = new(language, Translate(texts, translations));
            var packed = Pack(book.Data);
            files[language] = $"{language}-{Convert.ToHexStringLower(SHA256.HashData(packed))[..12]}.bin";
            Keep(files[language], packed);
        }
        book.Data.LocalizationData = original;
        foreach (var bundle in book.Data.AndroidBundles!.Values) Keep(bundle.Path, Downloads.Packed[bundle.BundleId]);
        return Publish(new(0, files, book.Rules) { Bundles = [.. book.Data.AndroidBundles.Values.Select(bundle => bundle.Path)] });
    }

    private static OrderedMap<string, LocalizedString> Translate(List<LocalizedString> texts, Dictionary<string, string> translations)
    {
        var strings = new OrderedMap<string, LocalizedString>();
        foreach (var text in texts)
            strings[text.Key!] = LocalizedString.Create(text.Key!, Languages.Translate(text, translations) ?? text.Value);
        return strings;
    }

    /// <summary>Writes a file unless it exists. Its name is a hash of its content, so an existing one is identical.</summary>
    private void Keep(string name, byte[] packed)
    {
        var path = Path.Combine(folder, name);
        if (!File.Exists(path)) WriteWhole(path, packed);
    }

    /// <summary>Leaves no half-written file under that name if the build is interrupted.</summary>
    private static void WriteWhole(string path, byte[] packed)
    {
        File.WriteAllBytes($"{path}.new", packed);
        File.Move($"{path}.new", path, overwrite: true);
    }

    private int Publish(Release release)
    {
        var list = Path.Combine(folder, List);
        var previous = File.Exists(list) ? Read(list) : null;
        release.Version = previous?.Version ?? 1;
        if (previous is not null && Pack(release).AsSpan().SequenceEqual(Pack(previous))) return previous.Version;
        if (previous is not null) release.Version++;
        WriteWhole(list, Pack(release));
        // Keep the previous release, since clients may still be downloading it.
        var needed = FilesOf(release).Concat(previous is null ? [] : FilesOf(previous)).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(folder, "*-*.bin"))
            if (!needed.Contains(Path.GetFileName(file))) File.Delete(file);
        return release.Version;
    }

    private static IEnumerable<string> FilesOf(Release release) => release.Files.Values.Concat(release.Bundles ?? []);

    private static Release? Read(string path)
    {
        try { return new TTinyProtocol(TZlibTransport.Inflate(File.ReadAllBytes(path))).Read<Release>(); }
        catch (TProtocolException) { return null; }
    }

    private static byte[] Pack(Record record)
    {
        var protocol = new TTinyProtocol();
        record.Write(protocol);
        return TZlibTransport.Deflate(protocol.Written);
    }
}
