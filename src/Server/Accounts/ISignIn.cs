using QV.Wire;

namespace QV.Server;

/// <summary>A path that opens a session: its answer carries the token, and behind it comes the whole profile.</summary>
internal interface ISignIn
{
    (Player Player, Record Answer) Enter(Record ask, Realm realm);
}
