using System.Globalization;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>Collects what the service is told about the device: from the engine at once, and from the platform as its answers arrive.</summary>
internal sealed class AttributionModelRetriever(SDKNative native, OstrimLog log, Action<AttributionModel> update)
{
    public void UpdateAttributionModel(bool isFirstLaunch)
    {
        var device = World.Current.Service<Device>();
        update(new() { DeviceOs = "other", DeviceMake = device.Make, DeviceModel = device.Model, Install = isFirstLaunch });
        native.Request(NativeLayer.DeviceInfo, OnDeviceInfo);
        native.Request(NativeLayer.AdvertisingIdentifier, OnAdvertisingIdentifier);
        native.Request(NativeLayer.InstallReferrer, OnInstallReferrer);
    }

    private void OnDeviceInfo(string? error, Dictionary<string, object?>? payload)
    {
        if (error is not null) log.Error("Error while getting native device info: {0}", error);
        if (payload is null) return;
        update(new()
        {
            LocaleCode = Text(payload, "locale"),
            DeviceOsVersion = Text(payload, "osVersion"),
            DeviceMake = Text(payload, "make"),
            DeviceModel = Text(payload, "model"),
        });
    }

    private void OnAdvertisingIdentifier(string? error, Dictionary<string, object?>? payload)
    {
        if (error is not null || payload is null) log.Error("Failed to get advertising identifier, error: {0}", error);
        else update(new() { AndroidIdForAdvertising = Text(payload, "idForAdvertising"), DoNotTrack = payload.GetValueOrDefault("limitedAdTracking") is true });
    }

    private void OnInstallReferrer(string? error, Dictionary<string, object?>? payload)
    {
        if (error is not null || payload is null) log.Error("Failed to get install referrer, error: {0}", error);
        else
        {
            update(new()
            {
                AndroidReferrerDetails = new() { InstallReferrer = Text(payload, "installReferrer"), InstallTs = Time("installTs"), ClickTs = Time("clickTs") },
            });
        }

        long Time(string name) => long.TryParse(Text(payload, name), CultureInfo.InvariantCulture, out var time) ? time : 0;
    }

    private static string? Text(Dictionary<string, object?> payload, string name) =>
        payload.GetValueOrDefault(name) is { } value ? string.Create(CultureInfo.InvariantCulture, $"{value}") : null;
}
