using QV.Protocol.Debug;
using QV.Wire;

namespace QV.Server;

/// <summary>Nobody plays on the device any more. The player remains, without a way in.</summary>
[Path(Protocol_DebugConstants.ResetAccountUrl)]
public sealed class ResetAccount : Handler, IDeveloperHandler
{
    internal override Record Read(TProtocol body) => body.Read<ResetAccountRequest>();

    Record IDeveloperHandler.Answer(Record ask, Realm realm)
    {
        realm.Database.Run("DELETE FROM devices WHERE token = ?1", Realm.Digest(((ResetAccountRequest)ask).Dat));
        return new ResetAccountResponse();
    }
}
