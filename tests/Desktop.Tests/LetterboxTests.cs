using System.IO.Pipes;

namespace Vantorial.Desktop.Tests;

public sealed class LetterboxTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-post-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Links_reach_the_game_that_runs_and_nothing_else_does()
    {
        Assert.False(Letterbox.TryPost(_folder, "vantorial://scene/Store/Gem"));
        using var letters = new Letterbox(_folder);
        // This client never sends anything.
        using var silent = new NamedPipeClientStream(".", Path.Combine(_folder, "links"), PipeDirection.InOut, PipeOptions.CurrentUserOnly);
        if (!OperatingSystem.IsWindows()) silent.Connect(TimeSpan.FromSeconds(30));

        Assert.False(Letterbox.TryPost(_folder, "file:///etc/passwd"));
        Assert.False(Letterbox.TryPost(_folder, "vantorial://" + new string('x', 4000)));
        var posting = Task.Run(() => SpinWait.SpinUntil(() => Letterbox.TryPost(_folder, "vantorial://scene/HeroBook"), TimeSpan.FromSeconds(60)));
        string? link = null;
        Assert.True(SpinWait.SpinUntil(() => letters.TryTake(out link), TimeSpan.FromSeconds(60)));
        Assert.Equal("vantorial://scene/HeroBook", link);
        Assert.True(await posting);
    }
}
