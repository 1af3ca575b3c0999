using QV.Wire;

namespace QV.Server;

/// <summary>A handler that needs no session.</summary>
internal interface IOpenHandler
{
    Record Handle(Record request, GameState game);
}
