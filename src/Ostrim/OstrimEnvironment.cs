namespace Quorvik.Ostrim;

/// <summary>A service, and the folder of the files that only this service may get.</summary>
/// <param name="name">The name of the folder.</param>
/// <param name="baseUrl">The address of the service, with a slash at its end.</param>
public sealed class OstrimEnvironment(string name, Uri baseUrl)
{
    public const string BaseDirectoryName = "com.quorvik.ostrim";

    private const string LockFile = "lock";

    public Uri BaseUrl { get; } = baseUrl;

    public string Name { get; } = name;

    /// <summary>
    /// Creates and locks the folder of an application. If another window of the program uses it, this one gets a folder of its own beside it.
    /// </summary>
    internal (string Folder, IDisposable Lock) OpenApplicationDirectory(string dataFolder, string applicationId)
    {
        for (var window = 1; ; window++)
        {
            var folder = Path.Combine(dataFolder, BaseDirectoryName, Name, window == 1 ? applicationId : $"{applicationId}.{window}");
            var file = Path.Combine(Directory.CreateDirectory(folder).FullName, LockFile);
            try { return (folder, new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None)); }
            catch (IOException) when (File.Exists(file)) { }  // taken: try the next one
        }
    }
}
