using System.Reflection;

namespace Quorvik.Ostrim;

/// <summary>What the service is told about the program, its installation, the device and the user. Null is unknown.</summary>
internal sealed record AttributionModel
{
    private static readonly PropertyInfo[] Members = typeof(AttributionModel).GetProperties(BindingFlags.Instance | BindingFlags.Public);

    /// <summary>In milliseconds since 1970, on the server's clock.</summary>
    [JsonProperty("cts")] public string? ClientTimestamp { get; init; }
    [JsonProperty("uid")] public string? UserId { get; init; }
    [JsonProperty("pkg")] public string? PackageName { get; init; }
    [JsonProperty("did")] public string? DeviceId { get; init; }
    [JsonProperty("dos")] public string? DeviceOs { get; init; }
    [JsonProperty("aid")] public string? ApplicationId { get; init; }
    [JsonProperty("dov")] public string? DeviceOsVersion { get; init; }
    [JsonProperty("dma")] public string? DeviceMake { get; init; }
    [JsonProperty("dmo")] public string? DeviceModel { get; init; }
    [JsonProperty("lc")] public string? LocaleCode { get; init; }
    [JsonProperty("bd")] public string? BuildNumber { get; init; }
    [JsonProperty("idfa")] public string? IosIdForAdvertising { get; init; }
    [JsonProperty("idfv")] public string? IosIdForVendor { get; init; }
    [JsonProperty("iad")] public string? IosAttributionDetails { get; init; }
    [JsonProperty("aifa")] public string? AndroidIdForAdvertising { get; init; }
    [JsonProperty("andi")] public string? AndroidId { get; init; }
    [JsonProperty("av")] public string? AppVersion { get; init; }
    [JsonProperty("sv")] public string? SdkVersion { get; init; }
    [JsonProperty("is")] public string? InstallSource { get; init; }
    [JsonProperty("ir"), JsonIgnore(JsonSerializer.LogText)] public string? InstallReceipt { get; init; }
    [JsonProperty("cn")] public string? CarrierName { get; init; }

    /// <summary>Whether this is the first launch since the installation.</summary>
    [JsonProperty("inst")] public bool? Install { get; init; }
    [JsonProperty("ard")] public AndroidReferrerDetails? AndroidReferrerDetails { get; init; }
    [JsonProperty("dnt")] public bool? DoNotTrack { get; init; }
    [JsonProperty("asat")] public string? IosAdServicesAttributionToken { get; init; }

    /// <summary>Returns a copy with all members that the update knows.</summary>
    public AttributionModel Merge(AttributionModel update)
    {
        var merged = this with { };
        foreach (var member in Members)
            if (member.GetValue(update) is { } value) member.SetValue(merged, value);
        return merged;
    }
}
