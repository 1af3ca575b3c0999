namespace QV.Server;

/// <summary>Refuses a request. All its changes are undone, and the client gets the reason.</summary>
public sealed class Refusal(Protocol.Error error) : Exception(error.ErrorDetails)
{
    public Protocol.Error Error => error;

    /// <summary>Use reasons of 1000 and above only if the client handles them: otherwise they restart the game.</summary>
    public Refusal(Protocol.ErrorReason reason, string details = "") : this(new Protocol.Error(reason, details)) { }
}
