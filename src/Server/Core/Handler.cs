using QV.Wire;

namespace QV.Server;

/// <summary>Serves one kind of request. There is one instance for all requests, so handlers have no state.</summary>
public abstract class Handler
{
    /// <summary>The path below /api/, taken from the request's schema.</summary>
    internal abstract string Path { get; }

    internal abstract Record Read(TProtocol body);
}

/// <summary>
/// Serves a player who is signed in. It checks the request, changes the player, and returns the response. All changes are
/// sent to the client after the response. A <see cref="Refusal"/> undoes them.
/// </summary>
public abstract class Handler<TRequest, TResponse> : RequestHandler<TRequest>, IPlayerHandler where TRequest : Record, IRequest<TResponse>, new()
    where TResponse : Record, new()
{
    public abstract TResponse Handle(TRequest request, Player player);

    Record IPlayerHandler.Handle(Record request, Player player) => Handle((TRequest)request, player);
}
