using System.Security.Cryptography;
using System.Text;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A small web page of the content with all its files: a folder such as "pages/riddle". It is unpacked once per
/// version, since content can be removed from the cache while the page is shown.
/// </summary>
public sealed class HTMLArchive
{
    public const string DefaultUri = "index.html";

    private const string HtmlDir = "html";

    private readonly DirectoryInfo _rootDirectory;

    private HTMLArchive(string rootDirectory)
    {
        _rootDirectory = new(rootDirectory);
        Files = [.. _rootDirectory.EnumerateFiles("*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(rootDirectory, file.FullName))
            .Order(StringComparer.Ordinal)];
        Hash = CalculateHash();
    }

    /// <summary>Paths relative to the page.</summary>
    public IReadOnlyList<string> Files { get; }

    public string Hash { get; }

    public static HTMLArchive Read(Assets assets, string path) => new(Path.GetDirectoryName(assets.NeedFile($"{path}/{DefaultUri}"))!);

    /// <returns>The folder that contains the unpacked page.</returns>
    public string UnpackToDisk()
    {
        var folder = Path.Combine(World.Current.Service<Device>().DataFolder, HtmlDir, _rootDirectory.Name);
        var receipt = Path.Combine(folder, $"{_rootDirectory.Name}.receipt.txt");
        if (File.Exists(receipt) && File.ReadAllText(receipt) == Hash) return folder;
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        foreach (var file in Files)
        {
            var copy = Path.Combine(folder, file);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(Path.Combine(_rootDirectory.FullName, file), copy);
        }
        // Written last, so that it marks a complete page.
        File.WriteAllText(receipt, Hash);
        return folder;
    }

    private string CalculateHash()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var file in Files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(file));
            hash.AppendData(File.ReadAllBytes(Path.Combine(_rootDirectory.FullName, file)));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
