using QV.Config;
using QV.Content;

namespace QV.Tests;

/// <summary>Two releases of the game's content, of which the server always publishes one.</summary>
internal sealed class ChangingContent
{
    private static readonly Lazy<(string Folder, byte[][] Lists)> Releases = new(() =>
    {
        var book = Book.Write();
        var folder = TestContent.Pack(book);
        var first = File.ReadAllBytes(ListIn(folder));
        book.Data.Currencies["gold"].Display = LocalizedString.CreateString("Doubloons");
        TestContent.Pack(book, folder);
        return (folder, [first, File.ReadAllBytes(ListIn(folder))]);
    });

    private int _now;

    public string Folder => Releases.Value.Folder;

    public ChangingContent() => Publish();

    public void Change()
    {
        _now = 1 - _now;
        Publish();
    }

    private void Publish() => File.WriteAllBytes(ListIn(Folder), Releases.Value.Lists[_now]);

    private static string ListIn(string folder) => Path.Combine(folder, "release.bin");
}
