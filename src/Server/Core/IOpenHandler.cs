using QV.Wire;

namespace QV.Server;

/// <summary>Serves whoever asks: nobody has to be signed in.</summary>
internal interface IOpenHandler
{
    Record Answer(Record ask, Realm realm);
}
