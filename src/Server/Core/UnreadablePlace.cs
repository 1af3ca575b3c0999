using System.Diagnostics;
using Microsoft.Win32.SafeHandles;

namespace QV.Server;

/// <summary>A place of a file that can't be read. Drives also fail for a moment, so it counts as lost only if it stays unreadable for half a minute.</summary>
internal sealed class UnreadablePlace
{
    private const int Length = 4096, LeastAttempts = 10;

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1), Proof = TimeSpan.FromSeconds(30);

    private readonly string _file;
    private readonly long _position;
    private Task<bool> _check = Task.FromResult(false);

    private UnreadablePlace(string file, long position) => (_file, _position) = (file, position);

    /// <param name="isUsable">Returns whether the file can be used anyway, since the place belongs to an unused page.</param>
    public void StartCheck(Func<bool> isUsable) => _check = Task.Run(() => Check(isUsable));

    /// <summary>Ends as soon as the place can be read, or counts as lost.</summary>
    public Task Checked => _check;

    /// <summary>To be called after the check. Tries it again, since that can be long ago.</summary>
    public bool IsLost => _check.Result && Fails();

    /// <summary>Finds the first unreadable place of the files. Returns null if all can be read.</summary>
    /// <exception cref="IOException">A file can't be opened.</exception>
    public static UnreadablePlace? Find(params ReadOnlySpan<string> files)
    {
        foreach (var file in files)
        {
            if (!File.Exists(file)) continue;
            using var handle = Open(file);
            for (var position = 0L; position < RandomAccess.GetLength(handle); position += Length)
                if (!CanRead(handle, position)) return new(file, position);
        }
        return null;
    }

    public override string ToString() => $"{_file} at byte {_position}";

    private async Task<bool> Check(Func<bool> isUsable)
    {
        var start = Stopwatch.GetTimestamp();
        // A single attempt can take long, and the machine can sleep meanwhile.
        for (var attempt = 0; attempt < LeastAttempts || Stopwatch.GetElapsedTime(start) < Proof; attempt++)
        {
            await Task.Delay(Pause);
            if (!Fails() || isUsable()) return false;
        }
        return true;
    }

    /// <summary>Whether the place can't be read. While the file can't even be opened, its drive is away, which proves nothing.</summary>
    private bool Fails()
    {
        try
        {
            using var handle = Open(_file);
            return !CanRead(handle, _position);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return false; }
    }

    private static bool CanRead(SafeFileHandle file, long position)
    {
        try
        {
            RandomAccess.Read(file, new byte[Length], position);
            return true;
        }
        catch (IOException) { return false; }
    }

    private static SafeFileHandle Open(string file) => File.OpenHandle(file, share: FileShare.ReadWrite | FileShare.Delete);
}
