using System.Text;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>A JSON file with one value. A crash leaves either the old or the new one.</summary>
internal sealed class AtomicStructFile<T>(string path, OstrimLog log)
{
    private readonly JsonSerializer _serializer = new(JsonSerializer.Persistence, log: log);

    public void Write(T value)
    {
        try
        {
            PrivateFile.Write($"{path}.temp", Encoding.UTF8.GetBytes(_serializer.Serialize(value)));
            File.Move($"{path}.temp", path, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { log.Warn("Could not write {0}, error: {1}", path, error.Message); }
    }

    /// <summary>Returns the default if there is no file. A damaged one is renamed.</summary>
    public T? Read()
    {
        if (!File.Exists(path)) return default;
        try { return _serializer.Deserialize<T>(File.ReadAllText(path)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ParserException or InvalidCastException or FormatException)
        {
            log.Warn("Could not read {0}, error: {1}", path, error.Message);
            File.Move(path, $"{path}.damaged", overwrite: true);
            return default;
        }
    }
}
