using System.Globalization;

namespace Quorvik.Ostrim;

/// <summary>An event with named values, its dimensions. Hand it over with <see cref="IOstrimSdk.RecordCustomEvent"/>, and don't change it afterwards.</summary>
public class CustomEvent
{
    private readonly Dictionary<string, object?> _data;

    public CustomEvent(string category, string name) =>
        _data = new() { [TallixDimension.EventCategory] = category, [TallixDimension.EventName] = name };

    internal CustomEvent(Dictionary<string, object?> data) => _data = data;

    internal IReadOnlyDictionary<string, object?> Data => _data;

    /// <summary>The names that callers have tried to set, although they are reserved.</summary>
    internal List<string>? DiscardedDimensions { get; private set; }

    /// <summary>Whether the event's time is on the server's clock already.</summary>
    internal bool HasServerTimeOffset { get; set; }

    internal long ClientTimestamp =>
        long.TryParse(GetDimension(TallixDimension.ClientTimestamp) as string, CultureInfo.InvariantCulture, out var time) ? time : 0;

    internal int Sequence
    {
        get => GetDimension(TallixDimension.Sequence) as int? ?? 0;
        set => _data[TallixDimension.Sequence] = value;
    }

    internal bool HasUserId => GetDimension(TallixDimension.UserId) is not null;

    /// <summary>Sets a text, number or flag. Reserved names are refused.</summary>
    public void SetDimension(string name, object? value)
    {
        if (TallixDimension.Reserved.Contains(name)) (DiscardedDimensions ??= []).Add(name);
        else _data[name] = value;
    }

    internal void AddClientDimensions(AttributionModel client)
    {
        _data[TallixDimension.AppId] = client.ApplicationId;
        _data[TallixDimension.DeviceId] = client.DeviceId;
        if (client.UserId is { } user) UpdateUserId(user);
        _data[TallixDimension.ProtocolVersion] = OstrimApi.ProtocolVersionV1;
        _data[TallixDimension.SdkVersion] = client.SdkVersion;
        _data[TallixDimension.AppVersion] = client.AppVersion;
        _data[TallixDimension.DeviceOs] = client.DeviceOs;
        _data[TallixDimension.DeviceOsVersion] = client.DeviceOsVersion;
        _data[TallixDimension.DeviceMake] = client.DeviceMake;
        _data[TallixDimension.DeviceModel] = client.DeviceModel;
        if (client.AndroidIdForAdvertising is { } advertising) _data[TallixDimension.DeviceAdId] = advertising;
        _data[TallixDimension.ClientTimestamp] = client.ClientTimestamp;
    }

    internal void UpdateUserId(string? userId) => _data[TallixDimension.UserId] = userId;

    /// <param name="offset">From the device's clock to the server's, in milliseconds.</param>
    internal void ApplyServerOffsetTime(long offset)
    {
        _data[TallixDimension.ClientTimestamp] = (ClientTimestamp + offset).ToString(CultureInfo.InvariantCulture);
        HasServerTimeOffset = true;
    }

    private object? GetDimension(string name) => _data.GetValueOrDefault(name);
}
