using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Evaluates conditions on the server, so that developers can compare the results with the client's.</summary>
public sealed class EvalGates : Handler<EvalGatesRequest, EvalGatesResponse>
{
    public override EvalGatesResponse Handle(EvalGatesRequest request, Player player) => new([.. request.Gates.Select(gate => player.Allows(gate))]);
}
