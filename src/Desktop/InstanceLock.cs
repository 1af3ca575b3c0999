namespace Vantorial.Desktop;

/// <summary>Lets only one game at a time use the player's data. The running game holds the lock until it ends.</summary>
internal sealed class InstanceLock : IDisposable
{
    private const int Pause = 50;

    /// <summary>The system's error codes for a file that another process has locked: on Linux, macOS and Windows.</summary>
    private const int LockedOnLinux = 11, LockedOnMac = 35, LockedOnWindows = unchecked((int)0x80070020);

    /// <summary>How long to wait for a game that is starting or ending. One that holds the lock for longer without responding is considered hung.</summary>
    private static readonly TimeSpan WaitLimit = TimeSpan.FromSeconds(20);

    private readonly FileStream? _file;

    private InstanceLock(FileStream? file) => _file = file;

    /// <summary>Sends the link to the running game, or takes the lock if there is none.</summary>
    /// <returns>Null if a running game has received the link.</returns>
    public static InstanceLock? TakeOrSend(string folder, string link)
    {
        for (var end = Environment.TickCount64 + (long)WaitLimit.TotalMilliseconds; ; Thread.Sleep(Pause))
        {
            try { return new(new(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None)); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (InstanceChannel.TrySend(folder, link)) return null;
                // Otherwise the folder is read-only or the disk is full. The game starts, and tells the player.
                var isLocked = error is IOException { HResult: LockedOnLinux or LockedOnMac or LockedOnWindows };
                if (!isLocked || Environment.TickCount64 > end) return new(file: null);
            }
        }
    }

    public void Dispose() => _file?.Dispose();
}
