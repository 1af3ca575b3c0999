using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.IO.Pipes;
using System.Runtime.InteropServices;
using System.Text;

namespace Vantorial.Desktop;

/// <summary>
/// Sends links from later starts of the program to the running game, so that there is only one instance with the
/// player's data. Only the same user can connect; slow or oversized messages are dropped.
/// </summary>
internal sealed partial class InstanceChannel : IDisposable
{
    /// <summary>The scheme of links. Without a path, it only brings the window to the front.</summary>
    public const string Scheme = "vantorial://";

    /// <summary>In bytes, including the line break.</summary>
    private const int LongestLink = 2048;

    /// <summary>The number with which Windows means all processes.</summary>
    private const int AnyProcess = -1;

    private const PipeOptions Private = PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly;

    /// <summary>The timeout for each side. A game that doesn't respond is considered hung, and a new one starts.</summary>
    private static readonly TimeSpan WaitLimit = TimeSpan.FromSeconds(5);

    private readonly ConcurrentQueue<(string Link, TaskCompletionSource Taken)> _links = new();
    private readonly CancellationTokenSource _closed = new();

    /// <param name="folder">The player's data folder, which determines the name of the pipe.</param>
    public InstanceChannel(string folder) => _ = Task.Run(() => Listen(NameIn(folder)));

    /// <summary>Sends the link to the running game.</summary>
    /// <returns>Whether a running game has received it.</returns>
    public static bool TrySend(string folder, string link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameIn(folder), PipeDirection.InOut, Private);
            // Don't wait: if the pipe doesn't exist, no game is running.
            pipe.Connect(TimeSpan.Zero);
            // Otherwise Windows doesn't let the running game bring its window to the front, since the player has started another program.
            if (OperatingSystem.IsWindows()) AllowSetForegroundWindow(AnyProcess);
            using var timeout = new CancellationTokenSource(WaitLimit);
            pipe.WriteAsync(Encoding.UTF8.GetBytes($"{link}\n"), timeout.Token).AsTask().GetAwaiter().GetResult();
            return pipe.ReadAsync(new byte[1], timeout.Token).AsTask().GetAwaiter().GetResult() == 1;
        }
        catch (Exception error) when (IsExpected(error)) { return false; }
    }

    public bool TryTake([NotNullWhen(true)] out string? link)
    {
        while (_links.TryDequeue(out var received))
        {
            link = received.Link;
            // Otherwise the sender has already timed out.
            if (received.Taken.TrySetResult()) return true;
        }
        link = null;
        return false;
    }

    public void Dispose() => _closed.Cancel();

    private async Task Listen(string name)
    {
        NamedPipeServerStream Open() => new(name, PipeDirection.InOut, NamedPipeServerStream.MaxAllowedServerInstances, PipeTransmissionMode.Byte, Private);
        NamedPipeServerStream? pipe = null;
        try
        {
            for (pipe = Open(); ;)
            {
                try { await pipe.WaitForConnectionAsync(_closed.Token); }
                // The client was another user, or has disconnected.
                catch (Exception error) when (error is UnauthorizedAccessException or IOException) { }
                // Open the next pipe before handling this connection, so that there is always one to connect to.
                var connection = pipe;
                pipe = Open();
                _ = Take(connection);
            }
        }
        // The game has ended, or the platform doesn't support pipes. The game works without them.
        catch (Exception error) when (IsExpected(error)) { pipe?.Dispose(); }
    }

    private async Task Take(NamedPipeServerStream connection)
    {
        await using var closing = connection;
        using var timeout = new CancellationTokenSource(WaitLimit);
        var taken = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            if (await ReadLine(connection, timeout.Token) is not { } link || !link.StartsWith(Scheme, StringComparison.Ordinal)) return;
            _links.Enqueue((link, taken));
            await taken.Task.WaitAsync(timeout.Token);
            await connection.WriteAsync(new byte[1], timeout.Token);
        }
        catch (Exception error) when (IsExpected(error)) { taken.TrySetCanceled(); }
    }

    private static async Task<string?> ReadLine(Stream pipe, CancellationToken timeout)
    {
        var bytes = new byte[LongestLink];
        for (var length = 0; length < bytes.Length;)
        {
            var read = await pipe.ReadAsync(bytes.AsMemory(length), timeout);
            if (read == 0) return null;
            length += read;
            if (bytes[length - 1] == '\n') return Encoding.UTF8.GetString(bytes, 0, length - 1);
        }
        return null;
    }

    private static bool IsExpected(Exception error) => error is IOException or UnauthorizedAccessException or TimeoutException or OperationCanceledException
        or ArgumentException or InvalidOperationException or System.Net.Sockets.SocketException;

    [LibraryImport("user32")]
    private static partial int AllowSetForegroundWindow(int process);

    /// <summary>Returns the pipe's name. On Windows, pipe names can't be paths.</summary>
    private static string NameIn(string folder) =>
        OperatingSystem.IsWindows() ? string.Concat(folder.Where(char.IsLetterOrDigit)) : Path.Combine(folder, "links");
}
