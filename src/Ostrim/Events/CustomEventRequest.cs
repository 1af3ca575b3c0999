namespace Quorvik.Ostrim;

/// <summary>A batch of events, as it is sent.</summary>
internal sealed record CustomEventRequest(
    [property: JsonProperty("aid")] string ApplicationId,
    [property: JsonProperty("events")] IReadOnlyList<CustomEvent> Events,
    [property: JsonProperty("validate")] bool IsValidationEnabled = false);
