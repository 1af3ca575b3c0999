using System.Collections.Concurrent;
using System.IO.Pipes;
using System.Text;

namespace Vantorial.Desktop;

/// <summary>
/// Where the game that runs takes links from later starts of the program. Only the same player can put any in, and who is
/// slow or says too much keeps nobody waiting.
/// </summary>
internal sealed class Letterbox : IDisposable
{
    private const string Scheme = "vantorial://";

    /// <summary>In bytes.</summary>
    private const int LongestLink = 2048;

    private const PipeOptions Private = PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly;

    /// <summary>For a game to open, and for a visitor to have spoken. Others don't wait for him.</summary>
    private static readonly TimeSpan Knocking = TimeSpan.FromMilliseconds(200), Visit = TimeSpan.FromSeconds(5);

    private readonly ConcurrentQueue<string> _links = new();
    private readonly CancellationTokenSource _closed = new();

    /// <param name="folder">The player's own: each has a letterbox there.</param>
    public Letterbox(string folder) => _ = Task.Run(() => Listen(NameIn(folder)));

    /// <summary>Gives the link to the game that runs.</summary>
    /// <returns>Whether there is one.</returns>
    public static bool TryPost(string folder, string link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameIn(folder), PipeDirection.Out, Private);
            pipe.Connect(Knocking);
            pipe.Write(Encoding.UTF8.GetBytes(link));
            return true;
        }
        catch (Exception error) when (IsExpected(error)) { return false; }
    }

    public bool TryTake(out string? link) => _links.TryDequeue(out link);

    public void Dispose() => _closed.Cancel();

    private async Task Listen(string name)
    {
        NamedPipeServerStream Open() => new(name, PipeDirection.In, NamedPipeServerStream.MaxAllowedServerInstances, PipeTransmissionMode.Byte, Private);
        NamedPipeServerStream? door = null;
        try
        {
            for (door = Open(); ;)
            {
                try { await door.WaitForConnectionAsync(_closed.Token); }
                // Another user knocked.
                catch (UnauthorizedAccessException) { }
                // Who waits outside would be lost if all doors were closed for a moment.
                var visitor = door;
                door = Open();
                _ = Take(visitor);
            }
        }
        // The game ends, or it plays where there are no pipes and goes without.
        catch (Exception error) when (IsExpected(error)) { door?.Dispose(); }
    }

    private async Task Take(NamedPipeServerStream visitor)
    {
        await using var closing = visitor;
        using var patience = new CancellationTokenSource(Visit);
        var bytes = new byte[LongestLink + 1];
        try
        {
            var length = await visitor.ReadAtLeastAsync(bytes, bytes.Length, throwOnEndOfStream: false, patience.Token);
            var text = Encoding.UTF8.GetString(bytes, 0, length);
            if (length <= LongestLink && text.StartsWith(Scheme, StringComparison.Ordinal)) _links.Enqueue(text);
        }
        catch (Exception error) when (IsExpected(error) || error is InvalidOperationException) { }
    }

    private static bool IsExpected(Exception error) =>
        error is IOException or UnauthorizedAccessException or TimeoutException or OperationCanceledException or ArgumentException or System.Net.Sockets.SocketException;

    /// <summary>Windows has all pipes in one place of their own, and takes no path for a name.</summary>
    private static string NameIn(string folder) => OperatingSystem.IsWindows() ? string.Concat(folder.Where(char.IsLetterOrDigit)) : Path.Combine(folder, "links");
}
