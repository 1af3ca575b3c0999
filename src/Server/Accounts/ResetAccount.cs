using QV.Protocol.Debug;
using QV.Wire;

namespace QV.Server;

/// <summary>Nobody plays any more on the device that says its secret. The player remains, without a way in.</summary>
public sealed class ResetAccount : RequestHandler<ResetAccountRequest>, IOpenHandler
{
    Record IOpenHandler.Answer(Record ask, Realm realm)
    {
        realm.Database.Run("DELETE FROM devices WHERE token = ?1", Realm.Digest(((ResetAccountRequest)ask).Dat));
        return new ResetAccountResponse();
    }
}
