using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorial.Engine;

/// <summary>
/// Persistent settings by name. Changes are saved within half a second, or by <see cref="Save"/>, which replaces the file
/// atomically: a crash leaves either the old or the new values. After an error, it is tried again until it succeeds. Only
/// the current user can read the file. It is read on first use: if that fails, each use throws an
/// <see cref="InaccessibleFileException"/>, and nothing replaces the file.
/// </summary>
public sealed partial class StoredSettings : IDisposable
{
    private static readonly TimeSpan SaveDelay = TimeSpan.FromSeconds(0.5);

    private readonly Lock _lock = new();

    /// <summary>Held while the file is written. A busy disk can take long, and the game must be able to read its settings meanwhile.</summary>
    private readonly Lock _writing = new();

    private readonly Timer _save;
    private readonly string _file;
    private readonly Lazy<Dictionary<string, string>> _values;
    private bool _isChanged, _isScheduled;

    private Dictionary<string, string> Values => _values.Value;

    public StoredSettings() : this(Path.Combine(World.Current.Service<Device>().DataFolder, "settings.json")) { }

    public StoredSettings(string file)
    {
        _file = file;
        _save = new(_ => Save());
        _values = new(() => PrivateFile.Access(file, Read));
    }

    public string GetText(string name, string otherwise = "")
    {
        lock (_lock) return Values.GetValueOrDefault(name) ?? otherwise;
    }

    public int GetInt(string name, int otherwise = 0) =>
        int.TryParse(GetText(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public float GetFloat(string name, float otherwise = 0) =>
        float.TryParse(GetText(name), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public void Set(string name, string value)
    {
        lock (_lock)
        {
            if (Values.TryGetValue(name, out var previous) && previous == value) return;
            Values[name] = value;
            SaveSoon();
        }
    }

    public void Set(string name, int value) => Set(name, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string name, float value) => Set(name, value.ToString("R", CultureInfo.InvariantCulture));

    public bool Has(string name)
    {
        lock (_lock) return Values.ContainsKey(name);
    }

    public void Delete(string name)
    {
        lock (_lock)
            if (Values.Remove(name)) SaveSoon();
    }

    public void DeleteAll()
    {
        lock (_lock)
        {
            Values.Clear();
            SaveSoon();
        }
    }

    public void Save()
    {
        lock (_writing)
        {
            Dictionary<string, string> values;
            lock (_lock)
            {
                _isScheduled = false;
                if (!_isChanged) return;
                _isChanged = false;
                values = new(Values);
            }
            try { Write(values); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The disk may have space again before the game ends. The key to a new account is saved only once, for example.
                lock (_lock) SaveSoon();
                if (World.HasCurrent) World.Current.Log.Error($"The settings can't be saved: {error.Message}");
            }
        }
    }

    public void Dispose()
    {
        Save();
        _save.Dispose();
    }

    /// <summary>Saves in the background, since sliders change settings in every frame.</summary>
    private void SaveSoon()
    {
        _isChanged = true;
        if (_isScheduled) return;
        _isScheduled = true;
        _save.Change(SaveDelay, Timeout.InfiniteTimeSpan);
    }

    private void Write(Dictionary<string, string> values)
    {
        var fresh = $"{_file}.new";
        using (var stream = PrivateFile.Open(fresh, FileMode.Create))
        {
            JsonSerializer.Serialize(stream, values, Json.Default.DictionaryStringString);
            stream.Flush(flushToDisk: true);
        }
        File.Move(fresh, _file, overwrite: true);
    }

    /// <summary>A damaged file is renamed, and the settings start empty.</summary>
    private static Dictionary<string, string> Read(string file)
    {
        try { return JsonSerializer.Deserialize(File.ReadAllBytes(file), Json.Default.DictionaryStringString) ?? []; }
        // If the folder is missing too, it is away, like one on a network drive: it exists when the game starts.
        catch (FileNotFoundException) { return []; }
        catch (JsonException error)
        {
            File.Move(file, $"{file}.damaged", overwrite: true);
            if (World.HasCurrent) World.Current.Log.Warning($"{Path.GetFileName(file)} is damaged, so the settings start empty: {error.Message}");
            return [];
        }
    }

    /// <summary>Generated code, since reflection would delay the start.</summary>
    [JsonSerializable(typeof(Dictionary<string, string>))]
    private sealed partial class Json : JsonSerializerContext;
}
