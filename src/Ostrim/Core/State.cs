using System.Globalization;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>What the SDK knows. Only the reducers change it, on the SDK's thread; others may read single members.</summary>
internal sealed class State(Configuration configuration, Clock clock)
{
    private const int MaxSeq = 65535;

    private static readonly JsonSerializer WireSerializer = new(JsonSerializer.Wire, new CustomEventWireConverter());

    public Configuration Configuration { get; } = configuration;

    public bool IsRunning { get; set; }

    /// <summary>Raised by each stop. Requests and delays of an earlier session must not continue beside those of the next.</summary>
    public int Session { get; set; }

    public ServerTimeKeeper ServerTimeKeeper { get; } = new();

    public AttributionModel AttributionModel { get; set; } = new();

    /// <summary>The number of the last custom event.</summary>
    public int Seq { get; set; }

    public CustomEventSendingState CustomEventSendingState { get; set; }

    /// <summary>Whether the last launch request has succeeded.</summary>
    public bool Connected { get; set; }

    public bool LastRunCrashed { get; set; }
    public int UnsentDroppedCustomEvents { get; set; }
    public int DroppedCustomEvents { get; set; }
    public int CustomEventsInBuffer { get; set; }
    public ConversionValue? ConversionValue { get; set; }

    public long? ClientToServerTimeOffset => ServerTimeKeeper.Offset;

    /// <summary>In milliseconds since 1970. The device's time until the service has answered.</summary>
    public long CurrentServerTime => new DateTimeOffset(clock.UtcNow).ToUnixTimeMilliseconds() + (ClientToServerTimeOffset ?? 0);

    public int IncrementCustomEventSequenceNumber() => Seq = (Seq + 1) % MaxSeq;

    public void UpdateAttributionModelClientTimestamp() =>
        AttributionModel = AttributionModel with { ClientTimestamp = CurrentServerTime.ToString(CultureInfo.InvariantCulture) };

    /// <summary>Returns a command that sends the current facts about device and user.</summary>
    public HttpCommand PostAttribution(string path, Func<HttpResponse, ResponseAction> createResponseAction, IAction action)
    {
        UpdateAttributionModelClientTimestamp();
        return Post(path, AttributionModel, createResponseAction, action);
    }

    public HttpCommand Post(string path, object payload, Func<HttpResponse, ResponseAction> createResponseAction, IAction action) =>
        new(path, WireSerializer.Serialize(payload), createResponseAction, action) { ConversionValue = ConversionValue };
}
