using QV.Config;

namespace QV.Content;

/// <summary>Conditions that several chapters use.</summary>
public static class Gates
{
    public static Gate2 FromRank(int rank) => new() { Rank = new() { Show = rank } };

    /// <param name="quest">It has to be completed.</param>
    public static Gate2 After(string quest) => new() { Quest = new([quest], QuestGateMode.Completed) };

    public static Gate2 During(string festival) => new() { Event = new([festival], EventPhases.Main) };

    /// <summary>Also holds while the festival is announced, and until it is cleared away.</summary>
    public static Gate2 Around(string festival) => new() { Event = new([festival], EventPhases.PreviewMainRecap) };

    public static Gate2 All(params Gate2[] gates) => Gate2Helpers.AndGate(gates);
    public static Gate2 Any(params Gate2[] gates) => new() { Operator = new(GateOp.OR, [.. gates]) };
    public static Gate2 Not(Gate2 gate) => new() { Operator = new(GateOp.NOT, [gate]) };
}
