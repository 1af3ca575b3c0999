using QV.Wire;

namespace QV.Server;

/// <summary>Serves one kind of request. There is one instance for all requests, so handlers have no state.</summary>
public abstract class Handler
{
    /// <summary>The path below /api/, taken from the request's schema.</summary>
    internal abstract string Path { get; }

    internal abstract Record Read(TProtocol body);
}

public abstract class RequestHandler<TRequest> : Handler where TRequest : Record, IRequest, new()
{
    internal sealed override string Path { get; } = new TRequest().Path;

    internal sealed override Record Read(TProtocol body) => body.Read<TRequest>();
}

/// <summary>
/// Serves a player who is signed in. It checks, changes the player and answers; whatever it changed reaches the client
/// by itself, behind the answer. A <see cref="Refusal"/> undoes all of it.
/// </summary>
public abstract class Handler<TAsk, TAnswer> : RequestHandler<TAsk>, IPlayerHandler where TAsk : Record, IRequest<TAnswer>, new() where TAnswer : Record, new()
{
    public abstract TAnswer Answer(TAsk ask, Player player);

    Record IPlayerHandler.Answer(Record ask, Player player) => Answer((TAsk)ask, player);
}

internal interface IPlayerHandler
{
    Record Answer(Record ask, Player player);
}

/// <summary>Serves whoever asks: nobody has to be signed in.</summary>
internal interface IOpenHandler
{
    Record Answer(Record ask, Realm realm);
}

/// <summary>A request that can't be granted: nothing of it is kept, and the client hears the reason.</summary>
public sealed class Refusal(Protocol.Error error) : Exception(error.ErrorDetails)
{
    public Protocol.Error Error => error;

    /// <summary>Reasons of 1000 and above only where the client asks for them: anywhere else they restart the game.</summary>
    public Refusal(Protocol.ErrorReason reason, string details = "") : this(new Protocol.Error(reason, details)) { }
}
