using System.Globalization;
using System.Text.Json;

namespace Vantorial.Engine;

/// <summary>
/// Persistent settings by name. <see cref="Save"/> replaces the file atomically, so that a crash leaves either the old
/// or the new values; after an error, the next call tries again. Only the current user can read the file.
/// </summary>
public sealed class StoredSettings : IDisposable
{
    private readonly Lock _lock = new();
    private readonly string _file;
    private readonly Dictionary<string, string> _values;
    private bool _isChanged;

    public StoredSettings() : this(Path.Combine(World.Current.Service<Device>().DataFolder, "settings.json")) { }

    public StoredSettings(string file)
    {
        _file = file;
        _values = Read(file);
    }

    public string GetText(string name, string otherwise = "")
    {
        lock (_lock) return _values.GetValueOrDefault(name) ?? otherwise;
    }

    public int GetInt(string name, int otherwise = 0) =>
        int.TryParse(GetText(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public float GetFloat(string name, float otherwise = 0) =>
        float.TryParse(GetText(name), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public void Set(string name, string value)
    {
        lock (_lock)
        {
            if (_values.TryGetValue(name, out var previous) && previous == value) return;
            _values[name] = value;
            _isChanged = true;
        }
    }

    public void Set(string name, int value) => Set(name, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string name, float value) => Set(name, value.ToString("R", CultureInfo.InvariantCulture));

    public bool Has(string name)
    {
        lock (_lock) return _values.ContainsKey(name);
    }

    public void Delete(string name)
    {
        lock (_lock) _isChanged |= _values.Remove(name);
    }

    public void Save()
    {
        lock (_lock)
        {
            if (!_isChanged) return;
            try
            {
                Write();
                _isChanged = false;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (World.HasCurrent) World.Current.Log.Error($"The settings can't be saved: {error.Message}");
            }
        }
    }

    public void Dispose() => Save();

    private void Write()
    {
        var fresh = $"{_file}.new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(fresh, options))
        {
            JsonSerializer.Serialize(stream, _values);
            stream.Flush(flushToDisk: true);
        }
        File.Move(fresh, _file, overwrite: true);
    }

    /// <summary>A damaged or unreadable file is renamed, and the settings start empty.</summary>
    private static Dictionary<string, string> Read(string file)
    {
        if (!File.Exists(file)) return [];
        try { return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file)) ?? []; }
        catch (Exception error) when (error is JsonException or UnauthorizedAccessException)
        {
            File.Move(file, $"{file}.damaged", overwrite: true);
            return [];
        }
    }
}
