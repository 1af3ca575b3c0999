using Vantorial.Engine;

namespace QV;

/// <summary>The folder with the files that only one server on another machine may get.</summary>
internal static class ServerFolder
{
    /// <summary>Earlier versions shared these: the key to the account, its copy, the account at the till, and a victory that isn't reported yet.</summary>
    private static readonly string[] Shared = ["device.json", "device.backup.json", "till.json", "victory.json"];

    /// <summary>Creates the folder at the first start with this server.</summary>
    /// <param name="data">The folder of the player's data.</param>
    /// <returns>The path of the folder.</returns>
    public static string Open(string data, string server) => PrivateFile.Access(Path.Combine(data, "servers", server), folder =>
    {
        // Throws if the player's own folder is away, like one on a network drive.
        File.GetAttributes(data);
        if (!Exists(folder)) Create(folder, hasPlayed: Exists(Path.Combine(data, "events", server)), data);
        return folder;
    });

    /// <summary>
    /// Who has played there with an earlier version keeps the account. The folder is complete before it gets its name, since an interrupted
    /// copy would be a new account.
    /// </summary>
    private static void Create(string folder, bool hasPlayed, string data)
    {
        var fresh = $"{folder}.{Guid.NewGuid():n}.new";
        Directory.CreateDirectory(fresh);
        try
        {
            foreach (var file in hasPlayed ? Shared : [])
            {
                if (PrivateFile.Access(Path.Combine(data, file), Read) is not { } bytes) continue;
                using var copy = PrivateFile.Open(Path.Combine(fresh, file), FileMode.Create);
                copy.Write(bytes);
                copy.Flush(flushToDisk: true);
            }
            Directory.Move(fresh, folder);
        }
        finally
        {
            if (Directory.Exists(fresh)) Directory.Delete(fresh, recursive: true);
        }
    }

    private static byte[]? Read(string file)
    {
        try { return File.ReadAllBytes(file); }
        catch (FileNotFoundException) { return null; }
    }

    /// <summary>Unlike <see cref="Directory.Exists"/>, this throws if nobody can tell.</summary>
    private static bool Exists(string folder)
    {
        try { return File.GetAttributes(folder).HasFlag(FileAttributes.Directory); }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException) { return false; }
    }
}
