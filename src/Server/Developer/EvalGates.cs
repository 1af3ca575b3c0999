using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Tells what the server makes of conditions, so that developers can compare it with their game.</summary>
public sealed class EvalGates : Handler<EvalGatesRequest, EvalGatesResponse>
{
    public override EvalGatesResponse Answer(EvalGatesRequest ask, Player player) => new([.. ask.Gates.Select(gate => player.Allows(gate))]);
}
