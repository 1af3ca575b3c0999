using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Delays all responses but those to this request, which would otherwise never get through.</summary>
public sealed class SetSimulatedLatency : Handler<SetSimulatedLatencyRequest, SetSimulatedLatencyResponse>
{
    private const long Longest = 60_000;

    public override SetSimulatedLatencyResponse Handle(SetSimulatedLatencyRequest request, Player player)
    {
        if (request.Latency is < 0 or > Longest) throw new Refusal($"a delay can take 0 to {Longest} milliseconds, not {request.Latency}");
        player.Game.Simulation.Latency = TimeSpan.FromMilliseconds(request.Latency);
        return new();
    }
}
