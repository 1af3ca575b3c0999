using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Lets the player start again without a name, for somebody who plays for the first time.</summary>
public sealed class ResetPlaytestGameState : Handler<ResetPlaytestGameStateRequest, ResetPlaytestGameStateResponse>
{
    public override ResetPlaytestGameStateResponse Handle(ResetPlaytestGameStateRequest request, Player player)
    {
        player.StartAgain();
        return new();
    }
}
