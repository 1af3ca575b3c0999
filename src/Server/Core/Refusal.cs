namespace QV.Server;

/// <summary>Refuses a request. All its changes are undone, and the client gets the reason.</summary>
public sealed class Refusal(Protocol.Error error) : Exception(error.ErrorDetails)
{
    public Protocol.Error Error => error;

    /// <summary>For everything that has no reason of its own in the protocol.</summary>
    public Refusal(string details) : this(Protocol.ErrorReason.RequestSpecific, details) { }

    /// <summary>Use reasons of 1000 and above only if the client handles them: otherwise they restart the game.</summary>
    public Refusal(Protocol.ErrorReason reason, string details = "") : this(new Protocol.Error(reason, details)) { }
}
