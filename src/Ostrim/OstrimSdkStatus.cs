namespace Quorvik.Ostrim;

/// <param name="IsConnected">Whether the last launch request has succeeded.</param>
/// <param name="UnsentDroppedCustomEvents">The number of lost events that the service doesn't know of yet.</param>
public sealed record OstrimSdkStatus(
    bool LastRunCrashed = false,
    bool IsConnected = false,
    bool IsSendingEvents = false,
    int UnsentDroppedCustomEvents = 0,
    int DroppedCustomEvents = 0,
    int CustomEventsInBuffer = 0);
