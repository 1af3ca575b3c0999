using QV.Config;

namespace QV;

/// <summary>
/// Walks through a condition and what it is made of: operands in their order, and what is meant for some versions of the
/// game only if this is one of them.
/// </summary>
public static class Gate2Helpers
{
    /// <summary>The first one that fits, the whole before its parts.</summary>
    public static Gate2? Find(this Gate2 gate, Predicate<Gate2> predicate)
    {
        if (predicate(gate)) return gate;
        foreach (var part in Parts(gate))
            if (Find(part, predicate) is { } found) return found;
        return null;
    }

    public static IEnumerable<Gate2> FindAll(this Gate2 gate, Predicate<Gate2> predicate) => gate.Enumerate().Where(part => predicate(part));

    public static IEnumerable<Gate2> Enumerate(this Gate2 gate)
    {
        yield return gate;
        foreach (var part in Parts(gate))
            foreach (var inner in part.Enumerate()) yield return inner;
    }

    /// <summary>The same condition without some operands of "and" and "or". What is denied or decides over others stays.</summary>
    public static Gate2 Filter(this Gate2 gate, Predicate<Gate2> predicate)
    {
        if (gate.Operator is { } all)
        {
            var mayShrink = all.Op is GateOp.AND or GateOp.OR;
            return new() { Operator = new(all.Op, [.. all.Gates.Where(part => !mayShrink || predicate(part)).Select(part => part.Filter(predicate))]) };
        }
        return gate.When_ is { } version ? new() { When_ = new(version.Gate.Filter(predicate), version.Version, version.VersionComparisonOperator) } : gate;
    }

    /// <summary>It can't hold for anybody, because somebody has switched it off.</summary>
    public static bool IsDisabled(this Gate2 gate) => gate.Member switch
    {
        DisabledGate => true,
        OperatorGate { Op: GateOp.AND, Gates: var gates } => gates.Exists(IsDisabled),
        OperatorGate { Op: GateOp.OR, Gates: var gates } => gates.TrueForAll(IsDisabled),
        OperatorGate { Op: GateOp.IF or GateOp.NOT } => false,
        OperatorGate { Op: var op } => throw new UnreadableGateException($"unknown gate operator: {op}"),
        WhenGate version => Inside(version)?.IsDisabled() ?? false,
        _ => false,
    };

    public static bool IsNotGate(this Gate2 gate) => gate.Operator?.Op == GateOp.NOT;

    /// <summary>Holds when all of them do.</summary>
    public static Gate2 AndGate(params Gate2[] gates) => new() { Operator = new(GateOp.AND, [.. gates]) };

    private static List<Gate2> Parts(Gate2 gate) => gate.Operator?.Gates ?? (gate.When_ is { } version && Inside(version) is { } inner ? [inner] : []);

    /// <summary>A version that makes no sense hides what is inside also from who searches; an error here would take the whole screen with it.</summary>
    private static Gate2? Inside(WhenGate version) => Version.TryParse(version.Version, out _) && Gate2Handlers.ShouldEval(version) ? version.Gate : null;
}
