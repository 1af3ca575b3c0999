using System.IO.Pipes;

namespace Vantorial.Desktop.Tests;

public sealed class LetterboxTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-post-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Links_reach_the_game_that_runs_and_nothing_else_does()
    {
        Assert.False(Letterbox.TryPost(_folder, "vantorial://scene/Store/Gem"));
        using var letters = new Letterbox(_folder);
        // This one never says anything.
        using var silent = new NamedPipeClientStream(".", Path.Combine(_folder, "links"), PipeDirection.Out, PipeOptions.CurrentUserOnly);
        if (!OperatingSystem.IsWindows()) silent.Connect(TimeSpan.FromSeconds(30));

        Post("file:///etc/passwd");
        Post("vantorial://" + new string('x', 4000));
        Post("vantorial://scene/HeroBook");
        string? link = null;
        Assert.True(SpinWait.SpinUntil(() => letters.TryTake(out link), TimeSpan.FromSeconds(30)));
        Assert.Equal("vantorial://scene/HeroBook", link);
    }

    /// <summary>The game may still be opening it.</summary>
    private void Post(string link) => Assert.True(SpinWait.SpinUntil(() => Letterbox.TryPost(_folder, link), TimeSpan.FromSeconds(30)));
}
