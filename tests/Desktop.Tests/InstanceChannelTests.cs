using System.IO.Pipes;

namespace Vantorial.Desktop.Tests;

public sealed class InstanceChannelTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-post-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Only_links_are_sent_to_the_running_game()
    {
        Assert.False(InstanceChannel.TrySend(_folder, "vantorial://scene/Store/Gem"));
        using var links = new InstanceChannel(_folder);
        // This client never sends anything.
        using var silent = new NamedPipeClientStream(".", Path.Combine(_folder, "links"), PipeDirection.InOut, PipeOptions.CurrentUserOnly);
        if (!OperatingSystem.IsWindows()) silent.Connect(TimeSpan.FromSeconds(30));

        Assert.False(InstanceChannel.TrySend(_folder, "file:///etc/passwd"));
        Assert.False(InstanceChannel.TrySend(_folder, "vantorial://" + new string('x', 4000)));
        var posting = Task.Run(() => SpinWait.SpinUntil(() => InstanceChannel.TrySend(_folder, "vantorial://scene/HeroBook"), TimeSpan.FromSeconds(60)));
        string? link = null;
        Assert.True(SpinWait.SpinUntil(() => links.TryTake(out link), TimeSpan.FromSeconds(60)));
        Assert.Equal("vantorial://scene/HeroBook", link);
        Assert.True(await posting);
    }

    [Fact]
    public async Task Of_several_starts_in_the_same_instant_one_becomes_the_game()
    {
        const int count = 8;
        var starts = Enumerable.Range(0, count)
            .Select(_ => Task.Factory.StartNew(() => InstanceLock.TakeOrSend(_folder, InstanceChannel.Scheme), TaskCreationOptions.LongRunning)).ToList();
        using var game = await await Task.WhenAny(starts);
        Assert.NotNull(game);
        using var links = new InstanceChannel(_folder);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            links.TryTake(out _);
            return starts.TrueForAll(static start => start.IsCompleted);
        }, TimeSpan.FromSeconds(60)));
        Assert.Equal(count - 1, (await Task.WhenAll(starts)).Count(static instance => instance is null));
    }

    [Fact]
    public async Task A_folder_that_cannot_hold_the_lock_does_not_delay_the_start()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "links need special rights on Windows");
        // A link to itself can't be opened, like a file on a read-only or full disk.
        File.CreateSymbolicLink(Path.Combine(_folder, "lock"), "lock");
        using var game = await Task.Run(() => InstanceLock.TakeOrSend(_folder, InstanceChannel.Scheme)).WaitAsync(TimeSpan.FromSeconds(15));
        Assert.NotNull(game);
    }
}
