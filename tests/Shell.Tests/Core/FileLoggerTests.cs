/*
 * Tests the diagnostic log from the queue in FileLogger down to the ring file that LogRing writes.
 * LogRing keeps the file within a capacity and marks the end of the newest text with a sentinel,
 * so a new instance can find its place again. CopyTo turns the ring into a plain file with the
 * oldest text first and no sentinel. The logger tests queue texts and then force a write, end the
 * world or request an export, since queueing alone doesn't promise that anything is on disk.
 */
using Vantorial.Engine;

namespace QV.Tests.Core;

public sealed class FileLoggerTests : TestWorld
{
    private const string Sentinel = LogRing.Sentinel;

    private string LogFile => Path.Combine(World.Service<Device>().DataFolder, "diagnostics.log");
    private string Copy => Path.Combine(World.Service<Device>().CacheFolder, "copy.log");

    [Fact]
    public void A_forced_write_reaches_the_file_immediately()
    {
        FileLogger.Instance.EnqueueLog("It broke");
        FileLogger.Instance.ForceWriteQueueToStream();
        Assert.Equal($"It broke\n{Sentinel}\n", File.ReadAllText(LogFile));
    }

    [Theory]
    [InlineData(60)]
    [InlineData(61)]    // splits characters, line breaks and the sentinel at every position
    [InlineData(62)]
    [InlineData(63)]
    [InlineData(64)]
    [InlineData(65)]
    [InlineData(66)]
    [InlineData(67)]
    public void A_full_log_keeps_its_size_and_its_newest_lines_in_order(int capacity)
    {
        // Each entry takes 12 or 13 bytes, so 29 of them go round the file several times.
        for (var count = 1; count < 30; count++)
        {
            // A new instance each time, as after a restart.
            new LogRing(LogFile, capacity).Append([$"é€😀 {count}"]);
            // Another new instance reads the file, so the position must come from the file and not
            // from memory.
            new LogRing(LogFile, capacity).CopyTo(Copy);
            // Only the newest two lines are compared, because the oldest may have been partly
            // overwritten.
            var lines = File.ReadAllText(Copy).Split('\n', StringSplitOptions.RemoveEmptyEntries);
            Assert.Equal($"é€😀 {count}", lines[^1]);
            if (count > 1) Assert.Equal($"é€😀 {count - 1}", lines[^2]);
            Assert.InRange(new FileInfo(LogFile).Length, 0, capacity);
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("no mark in here\n")]
    public void A_damaged_log_is_copied_whole_and_written_from_its_start(string damaged)
    {
        // Without a sentinel there is no known position, so the copy takes the file as it is and
        // the next write starts at the beginning.
        File.WriteAllText(LogFile, damaged);
        var ring = new LogRing(LogFile, 1000);
        ring.CopyTo(Copy);
        Assert.Equal(damaged, File.ReadAllText(Copy));
        ring.Append(["new"]);
        Assert.StartsWith($"new\n{Sentinel}\n", File.ReadAllText(LogFile));
    }

    [Fact]
    public void Texts_that_are_too_long_or_contain_the_sentinel_are_handled()
    {
        var ring = new LogRing(LogFile, 100);
        // The second text hides one sentinel inside another. Simply deleting the inner one would
        // join the halves into a new sentinel, so a question mark takes its place.
        ring.Append([new string('x', 1000), $"a\n{Sentinel.Insert(2, Sentinel)}\nb"]);
        ring.Append(["last"]);
        ring.CopyTo(Copy);
        Assert.EndsWith("a\n📝?📱📤\nb\nlast\n", File.ReadAllText(Copy));
        // The last argument is a tolerance: a length from 86 to 114 passes.
        Assert.Equal(100, new FileInfo(LogFile).Length, 14d);
    }

    [Fact]
    public void Queued_texts_are_written_when_the_game_ends()
    {
        // The ordinary device isn't used here because the file has to be read after the world is
        // gone.
        var disk = new Disk();
        World.Provide<Device>(disk);
        FileLogger.Instance.StartLoggingThread();
        FileLogger.Instance.EnqueueLog("the very last");
        // No write is forced, so ending the world must itself empty the queue to the file.
        World.Dispose();
        Assert.StartsWith("the very last\n", File.ReadAllText(Path.Combine(disk.DataFolder, "diagnostics.log")));
        disk.Erase();
    }

    [Fact]
    public void The_exported_log_contains_no_credentials()
    {
        // Both secrets must be known to the logger's sources before the text is queued. The log
        // file itself is read, so the masking happens before the text reaches the disk and not
        // only in the copy.
        AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken("s3cret");
        World.Service<StoredSettings>().Set(ThriftServer.SESSION_TOKEN_KEY, "t0ken");
        FileLogger.Instance.EnqueueLog("refused: Bearer t0ken of s3cret");
        FileLogger.Instance.ForceWriteQueueToStream();
        Assert.StartsWith("refused: Bearer *** of ***\n", File.ReadAllText(LogFile));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Input_is_unblocked_after_exporting_the_log_even_if_it_fails(bool fails)
    {
        var logger = FileLogger.Instance;
        if (fails) Directory.CreateDirectory(logger.CopyFilename);  // makes the copy fail, since its path is a folder
        logger.EnqueueLog("It broke");
        logger.SendLogFile();
        // The worker may have finished already; a second request would then start a new export.
        if (BlockableEventSystem.Instance.IsBlocked(InputBlockerType.Popup)) logger.SendLogFile();
        // The export finishes on a worker, so frames have to run until its result has lifted the
        // input block.
        Frames();
        Until(() => !BlockableEventSystem.Instance.IsBlocked(InputBlockerType.Popup));
        // One result line in spite of two requests shows that a request during an export starts no
        // second one.
        Assert.Equal(1, Lines.Count(line => line.StartsWith(fails ? "Error: The log can't be copied" : "Info: The log is in")));
        if (!fails) Assert.Equal("It broke\n", File.ReadAllText(logger.CopyFilename));
    }

    /// <summary>Outlives the world, for tests of a restart.</summary>
    private sealed class Disk : Device
    {
        /// <summary>
        /// Does nothing, so that the folder survives the world; the test must call Erase to clean
        /// up.
        /// </summary>
        public override void Dispose() { }

        public void Erase() => base.Dispose();
    }
}
