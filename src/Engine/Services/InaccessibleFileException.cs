namespace Vantorial.Engine;

/// <summary>A file or folder of the player can't be accessed. It may exist, so nothing may take its place.</summary>
public sealed class InaccessibleFileException(string path, Exception cause) : IOException($"{path}: {cause.Message}", cause)
{
    public string Path { get; } = path;
    public string Reason { get; } = cause.Message;
}
