namespace QV.Server;

/// <summary>A request that can't be granted: nothing of it is kept, and the client hears the reason.</summary>
public sealed class Refusal(Protocol.Error error) : Exception(error.ErrorDetails)
{
    public Protocol.Error Error => error;

    /// <summary>Reasons of 1000 and above only where the client asks for them: anywhere else they restart the game.</summary>
    public Refusal(Protocol.ErrorReason reason, string details = "") : this(new Protocol.Error(reason, details)) { }
}
