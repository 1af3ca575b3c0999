using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>What the SDK remembers of this installation. Thread-safe.</summary>
internal sealed class StoredPrefs
{
    private const string DeviceIdKey = "quorvik-ostrim-analytics-unique-device-id", FirstLaunchKey = "quorvik-ostrim-analytics-first-launch";
    private const string ConversionValueKey = "quorvik-ostrim-analytics-cv", ConversionValueTimestampKey = "quorvik-ostrim-analytics-cv-ts";
    private const string SequenceKey = "quorvik-ostrim-analytics-seq";

    private readonly StoredSettings _settings;

    /// <summary>Whether this is the first run since the installation.</summary>
    public bool IsFirstLaunch { get; }

    /// <summary>A random id, which says nothing about the device.</summary>
    public string StableUniqueDeviceId { get; }

    public ConversionValue? ConversionValue
    {
        get => _settings.Has(ConversionValueKey) ? new(_settings.GetText(ConversionValueKey), _settings.GetText(ConversionValueTimestampKey)) : null;
        set
        {
            _settings.Set(ConversionValueKey, value?.Value ?? "");
            _settings.Set(ConversionValueTimestampKey, value?.Timestamp ?? "");
        }
    }

    public int CustomEventSequence { get => _settings.GetInt(SequenceKey); set => _settings.Set(SequenceKey, value); }

    public StoredPrefs(StoredSettings settings)
    {
        _settings = settings;
        IsFirstLaunch = !settings.Has(FirstLaunchKey);
        if (IsFirstLaunch) settings.Set(FirstLaunchKey, 1);
        if (!settings.Has(DeviceIdKey)) settings.Set(DeviceIdKey, $"{Guid.NewGuid()}");
        StableUniqueDeviceId = settings.GetText(DeviceIdKey);
        settings.Save();
    }
}
