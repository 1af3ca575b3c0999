namespace Quorvik.Ostrim;

/// <summary>The keys of an event that the SDK or several events use.</summary>
internal static class TallixDimension
{
    public const string AppId = "aid", UserId = "uid", EventCategory = "ec", EventName = "en", ProtocolVersion = "v", SdkVersion = "sv";
    public const string AppVersion = "av", DeviceId = "did", DeviceOs = "dos", DeviceMake = "dma", DeviceModel = "dmo", DeviceOsVersion = "dov";
    public const string DeviceAdId = "adi", Reason = "reason", Details = "details";

    /// <summary>When it happened, in milliseconds since 1970, as a text.</summary>
    public const string ClientTimestamp = "cts";

    public const string Sequence = "seq";

    /// <summary>Only the SDK sets these.</summary>
    public static readonly IReadOnlySet<string> Reserved = new HashSet<string>
    {
        EventCategory, EventName, AppId, UserId, ClientTimestamp, Sequence, ProtocolVersion, SdkVersion, AppVersion, DeviceOs, DeviceOsVersion, DeviceMake,
        DeviceModel, DeviceAdId, DeviceId,
    };
}
