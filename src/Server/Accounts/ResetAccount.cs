using QV.Protocol.Debug;
using QV.Wire;

namespace QV.Server;

/// <summary>Unlinks the device from its account. The account itself is kept.</summary>
public sealed class ResetAccount : RequestHandler<ResetAccountRequest>, IOpenHandler
{
    Record IOpenHandler.Handle(Record request, GameState game)
    {
        var device = GameState.Digest(((ResetAccountRequest)request).Dat);
        game.Database.Run("DELETE FROM devices WHERE token = ?1", device);
        game.Database.Run("DELETE FROM codes WHERE device = ?1", device);
        return new ResetAccountResponse();
    }
}
