using QV.Protocol.Debug;
using QV.Wire;

namespace QV.Server;

/// <summary>Nobody plays any more on the device that says its secret. The player remains, without a way in.</summary>
[Path(Protocol_DebugConstants.ResetAccountUrl)]
public sealed class ResetAccount : Handler, IOpenHandler, IDeveloperTool
{
    internal override Record Read(TProtocol body) => body.Read<ResetAccountRequest>();

    Record IOpenHandler.Answer(Record ask, Realm realm)
    {
        realm.Database.Run("DELETE FROM devices WHERE token = ?1", Realm.Digest(((ResetAccountRequest)ask).Dat));
        return new ResetAccountResponse();
    }
}
