using QV.Wire;

namespace QV.Server;

/// <summary>A request that opens a session. Its response has the session token, followed by the whole profile.</summary>
internal interface ISignIn
{
    (Player Player, Record Response) Handle(Record request, GameState game);
}
