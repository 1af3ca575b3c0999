/*
 * Checks TallixFiles, which collects events in a work file, closes it as a JSON array on Finish,
 * and offers the finished files oldest first until they are deleted. Opening the folder again
 * picks up what an earlier run left. Each test has a temporary folder of its own, which Dispose
 * removes.
 */
using System.Text;

namespace QV.Tests;

public sealed class EventFileTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("vantorial-events-").FullName;

    private string Folder => Path.Combine(_root, "local");

    public void Dispose() => Directory.Delete(_root, recursive: true);

    /// <summary>The work file of a killed run: without its end, and perhaps with half an event.</summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("[", null)]
    [InlineData("""[{"a":"},{"},""", """[{"a":"},{"}]""")]
    [InlineData("""[{"a":1},{"a":2},{"a":"half""", """[{"a":1},{"a":2}]""")]
    [InlineData("""[{"a":1},{"a":2}""", """[{"a":1},{"a":2}]""")]
    [InlineData("""[{"a":1}]""", """[{"a":1}]""")]
    public void A_killed_run_loses_only_an_event_that_was_half_written(string left, string? expected)
    {
        Directory.CreateDirectory(Folder);
        // Opening must turn the work file into a valid array: a half-written third event is cut
        // off and the bracket closed. The characters "},{" within a string must not be taken for
        // the border of two events.
        File.WriteAllText(Path.Combine(Folder, "tallixWip.json"), left);
        using var files = TallixFiles.Open(Folder);
        Assert.Equal(expected, Next(files));
    }

    [Fact]
    public void Files_are_sent_in_their_order_and_the_oldest_make_room()
    {
        // Each file holds six bytes, such as "[0000]", so 1010 of them take 6060 bytes and all fit
        // the limit.
        using (var files = TallixFiles.Open(Folder, limit: 9000))
        {
            for (var number = 0; number < 1010; number++)
            {
                files.Write(Encoding.UTF8.GetBytes($"{number:0000}"));
                files.Finish();
            }
        }
        using var again = TallixFiles.Open(Folder);
        Assert.Equal(1010, again.Waiting);
        foreach (var number in new[] { 0, 1, 2 })
        {
            Assert.Equal($"[{number:0000}]", Next(again));
            // ReadFirst leaves the file in place, so the next one comes up only after Delete.
            again.Delete(again.ReadFirst()!.Number);
        }
    }

    [Fact]
    public void Full_files_are_split_and_the_oldest_are_dropped()
    {
        using var files = TallixFiles.Open(Folder, limit: 2 << 20);
        var text = new byte[4000];
        Array.Fill(text, (byte)'1');
        // Writes 4,000,000 bytes against a limit of 2,097,152, so the oldest files must go.
        for (var number = 0; number < 1000; number++) files.Write(text);
        files.Finish();
        Assert.All(Directory.GetFiles(Path.Combine(Folder, "tallixUpload")), static file => Assert.InRange(new FileInfo(file).Length, 1, 512 << 10));
        // The lower bound makes sure that no more than needed is dropped, at least not half of the
        // limit.
        Assert.InRange(Directory.GetFiles(Path.Combine(Folder, "tallixUpload")).Sum(static file => new FileInfo(file).Length), 1 << 20, 2 << 20);
        // Unix file modes cannot be read on Windows. Elsewhere only the owner may read and write
        // the files.
        if (OperatingSystem.IsWindows()) return;
        foreach (var file in Directory.GetFiles(Path.Combine(Folder, "tallixUpload")))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void A_second_window_has_files_of_its_own_which_the_next_start_sends()
    {
        using (var first = TallixFiles.Open(Folder))
        using (var second = TallixFiles.Open(Folder))
        {
            first.Write("1"u8.ToArray());
            second.Write("2"u8.ToArray());
            first.Finish();
            Assert.Equal("[1]", Next(first));
            // The first file of a window has the number 0.
            first.Delete(0);
            // Finished but not sent, so this file is left for the next start.
            second.Finish();
        }
        using var next = TallixFiles.Open(Folder);
        Assert.Equal("[2]", Next(next));
    }

    /// <summary>
    /// Null if no file waits; the file is not removed.
    /// </summary>
    private static string? Next(TallixFiles files) => files.ReadFirst() is { } upload ? Encoding.UTF8.GetString(upload.Bytes) : null;
}
