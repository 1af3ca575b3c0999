/*
 * Checks that HTMLArchive finds a page below the content folder and unpacks it to disk, into a
 * folder that is renewed only when the page has changed. Each test writes its page into a
 * temporary content folder.
 */
namespace QV.Tests;

public sealed class HtmlArchiveTests : TestWorld
{
    private readonly string _content = Directory.CreateTempSubdirectory("vantorial-page-").FullName;

    public override void Dispose()
    {
        // The world is closed before the content folder is deleted.
        base.Dispose();
        Directory.Delete(_content, recursive: true);
    }

    [Fact]
    public void A_page_is_unpacked_once_per_version_and_old_files_are_removed()
    {
        Write("index.html", "<img src='art/moon.svg'>");
        Write("art/moon.svg", "<svg/>");
        var folder = Read().UnpackToDisk();
        Assert.Equal("<svg/>", File.ReadAllText(Path.Combine(folder, "art/moon.svg")));

        // The page may write files into its folder.
        var note = Path.Combine(folder, "note.txt");
        File.WriteAllText(note, "7 moves");
        // The page is unchanged, so the folder and the note in it must stay.
        Read().UnpackToDisk();
        Assert.True(File.Exists(note));
        Write("index.html", "<b>The moon is gone</b>");
        // The changed text makes a new version, and the note disappears with the old files.
        Read().UnpackToDisk();
        Assert.False(File.Exists(note));
        Assert.Contains("gone", File.ReadAllText(Path.Combine(folder, "index.html")));
    }

    [Theory]
    [InlineData("pages/..")]
    [InlineData("../pages/riddle")]
    [InlineData("pages/nothing")]
    public void Only_pages_of_the_content_are_unpacked(string path)
    {
        // With this page in place, "pages/.." names an existing folder and must still be refused.
        Write("index.html", "");
        Assert.Throws<FileNotFoundException>(() => HTMLArchive.Read(new() { Folder = _content }, path));
    }

    private HTMLArchive Read() => HTMLArchive.Read(new() { Folder = _content }, "pages/riddle");

    private void Write(string file, string text)
    {
        var path = Path.Combine(_content, "pages/riddle", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
