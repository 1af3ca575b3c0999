using QV.Content;
using QV.Server;

namespace QV.Tests;

/// <summary>The game's real content, packed once for all tests.</summary>
internal static class TestContent
{
    private static readonly Lazy<string> Packed = new(() => Pack(Book.Write()));

    public static ServerOptions Options => new() { Content = Packed.Value, IsDeveloper = true };

    /// <returns>The folder of the release.</returns>
    public static string Pack(Book book, string? folder = null)
    {
        folder ??= Directory.CreateTempSubdirectory("vantorial-content-").FullName;
        new ReleaseWriter(folder).Write(book);
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        };
        return folder;
    }
}
