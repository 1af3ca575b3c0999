namespace Vantorial.Engine;

/// <summary>Files with data of the player. Other users of the machine can't read them.</summary>
public static class PrivateFile
{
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
}
