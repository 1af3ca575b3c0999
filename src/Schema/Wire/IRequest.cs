namespace QV.Wire;

/// <summary>A request to the server.</summary>
public interface IRequest
{
    /// <summary>The path below the server's /api/, such as "mission/start".</summary>
    string Path { get; }
}

/// <summary>A request with the type of its response. Both are generated from the annotations in schema/protocol/.</summary>
public interface IRequest<TResponse> : IRequest where TResponse : Record, new();
