using QV.Protocol.Debug;
using QV.Wire;

namespace QV.Server;

/// <summary>Unlinks the device from its account. The account itself is kept.</summary>
public sealed class ResetAccount : RequestHandler<ResetAccountRequest>, IOpenHandler
{
    Record IOpenHandler.Answer(Record ask, Realm realm)
    {
        realm.Database.Run("DELETE FROM devices WHERE token = ?1", Realm.Digest(((ResetAccountRequest)ask).Dat));
        return new ResetAccountResponse();
    }
}
