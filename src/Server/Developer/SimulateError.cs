using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Answers with an error. The retry of the same request succeeds, so that developers can close the popup.</summary>
public sealed class SimulateError : Handler<SimulateErrorRequest, SimulateErrorResponse>
{
    public override SimulateErrorResponse Handle(SimulateErrorRequest request, Player player)
    {
        if (player.Game.Simulation.TakeError(player.Game.RequestId)) throw new Refusal(ServerNotices.Simulate(request.ErrorType, player.Translate));
        return new();
    }
}
