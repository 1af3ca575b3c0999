using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.IO.Pipes;
using System.Text;

namespace Vantorial.Desktop;

/// <summary>
/// Where the game that runs hears of later starts of the program, with the links that they bring: two games at once would
/// spoil each other's players. Only the same user can put anything in, and who is slow or says too much keeps nobody waiting.
/// </summary>
internal sealed class Letterbox : IDisposable
{
    /// <summary>What links begin with. Alone it only calls the game.</summary>
    public const string Scheme = "vantorial://";

    /// <summary>In bytes, with the end of its line.</summary>
    private const int LongestLink = 2048;

    private const PipeOptions Private = PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly;

    /// <summary>For each side to say what it has to say. A game that does not answer hangs, and may be replaced.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    private readonly ConcurrentQueue<(string Link, TaskCompletionSource Taken)> _letters = new();
    private readonly CancellationTokenSource _closed = new();

    /// <param name="folder">The player's own: each has a letterbox there.</param>
    public Letterbox(string folder) => _ = Task.Run(() => Listen(NameIn(folder)));

    /// <summary>Gives the link to the game that runs.</summary>
    /// <returns>Whether there is one, and it has taken it.</returns>
    public static bool TryPost(string folder, string link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameIn(folder), PipeDirection.InOut, Private);
            // At once, or nobody is there.
            pipe.Connect(TimeSpan.Zero);
            pipe.Write(Encoding.UTF8.GetBytes($"{link}\n"));
            using var patience = new CancellationTokenSource(Patience);
            return pipe.ReadAsync(new byte[1], patience.Token).AsTask().GetAwaiter().GetResult() == 1;
        }
        catch (Exception error) when (IsExpected(error)) { return false; }
    }

    public bool TryTake([NotNullWhen(true)] out string? link)
    {
        while (_letters.TryDequeue(out var letter))
        {
            link = letter.Link;
            // Else who wrote it has lost patience.
            if (letter.Taken.TrySetResult()) return true;
        }
        link = null;
        return false;
    }

    public void Dispose() => _closed.Cancel();

    private async Task Listen(string name)
    {
        NamedPipeServerStream Open() => new(name, PipeDirection.InOut, NamedPipeServerStream.MaxAllowedServerInstances, PipeTransmissionMode.Byte, Private);
        NamedPipeServerStream? door = null;
        try
        {
            for (door = Open(); ;)
            {
                try { await door.WaitForConnectionAsync(_closed.Token); }
                // Another user knocked, or somebody who has left again.
                catch (Exception error) when (error is UnauthorizedAccessException or IOException) { }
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
        using var patience = new CancellationTokenSource(Patience);
        var taken = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            if (await ReadLine(visitor, patience.Token) is not { } link || !link.StartsWith(Scheme, StringComparison.Ordinal)) return;
            _letters.Enqueue((link, taken));
            await taken.Task.WaitAsync(patience.Token);
            await visitor.WriteAsync(new byte[1], patience.Token);
        }
        catch (Exception error) when (IsExpected(error)) { taken.TrySetCanceled(); }
    }

    private static async Task<string?> ReadLine(Stream pipe, CancellationToken patience)
    {
        var bytes = new byte[LongestLink];
        for (var length = 0; length < bytes.Length;)
        {
            var read = await pipe.ReadAsync(bytes.AsMemory(length), patience);
            if (read == 0) return null;
            length += read;
            if (bytes[length - 1] == '\n') return Encoding.UTF8.GetString(bytes, 0, length - 1);
        }
        return null;
    }

    private static bool IsExpected(Exception error) => error is IOException or UnauthorizedAccessException or TimeoutException or OperationCanceledException
        or ArgumentException or InvalidOperationException or System.Net.Sockets.SocketException;

    /// <summary>Windows has all pipes in one place of their own, and takes no path for a name.</summary>
    private static string NameIn(string folder) => OperatingSystem.IsWindows() ? string.Concat(folder.Where(char.IsLetterOrDigit)) : Path.Combine(folder, "links");
}
