namespace Vantorial.Engine;

/// <summary>Files with data of the player. Other users of the machine can't read them.</summary>
public static class PrivateFile
{
    /// <summary>In milliseconds.</summary>
    private const int Patience = 3000, Pause = 100;

    /// <summary>Opens a file for writing. Modes that keep the content of an existing file also allow reading.</summary>
    /// <param name="bufferSize">0 writes everything at once.</param>
    public static FileStream Open(string path, FileMode mode, int bufferSize = 4096)
    {
        var access = mode == FileMode.Create ? FileAccess.Write : FileAccess.ReadWrite;
        var options = new FileStreamOptions { Mode = mode, Access = access, BufferSize = bufferSize };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }

    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        using var file = Open(path, FileMode.Create);
        file.Write(bytes);
    }

    /// <summary>Accesses a file or folder, and tries again for a few seconds if that fails, since a virus scanner can hold it.</summary>
    /// <exception cref="InaccessibleFileException">It still fails.</exception>
    public static T Access<T>(string path, Func<string, T> access)
    {
        for (var end = Environment.TickCount64 + Patience; ; Thread.Sleep(Pause))
        {
            try { return access(path); }
            catch (Exception error) when (error is UnauthorizedAccessException or IOException and not InaccessibleFileException)
            {
                if (Environment.TickCount64 >= end) throw new InaccessibleFileException(path, error);
            }
        }
    }
}
