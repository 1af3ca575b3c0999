using QV.Wire;

namespace QV.Server;

public abstract class RequestHandler<TRequest> : Handler where TRequest : Record, IRequest, new()
{
    internal sealed override string Path { get; } = new TRequest().Path;

    internal sealed override Record Read(TProtocol body) => body.Read<TRequest>();
}
