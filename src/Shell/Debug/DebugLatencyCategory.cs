using QV.Protocol.Debug;

namespace QV;

/// <summary>Delays the server's responses to this player.</summary>
public sealed class DebugLatencyCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Latency;

    protected override void SetupLayout()
    {
        AddCategoryButton("Simulate latency");
        AddButton("None", static () => new SetSimulatedLatencyRequest(0));
        AddButton("1 second", static () => new SetSimulatedLatencyRequest(1000));
        foreach (var seconds in new[] { 5, 10, 30, 60 }) AddButton($"{seconds} seconds", () => new SetSimulatedLatencyRequest(seconds * 1000L));
    }
}
