using QV.Config;

namespace QV;

/// <summary>
/// Searches and transforms conditions. Includes the operands in order, and version-dependent parts only if they apply
/// to this version.
/// </summary>
public static class Gate2Helpers
{
    /// <summary>Returns the first match, outer conditions before inner ones.</summary>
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

    /// <summary>Removes operands of "and" and "or" that don't match the predicate. Operands of other operators are kept.</summary>
    public static Gate2 Filter(this Gate2 gate, Predicate<Gate2> predicate)
    {
        if (gate.Operator is { } all)
        {
            var mayShrink = all.Op is GateOp.AND or GateOp.OR;
            return new() { Operator = new(all.Op, [.. all.Gates.Where(part => !mayShrink || predicate(part)).Select(part => part.Filter(predicate))]) };
        }
        return gate.When_ is { } version ? new() { When_ = new(version.Gate.Filter(predicate), version.Version, version.VersionComparisonOperator) } : gate;
    }

    /// <summary>Whether the condition is always false because the content was disabled.</summary>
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

    /// <summary>Whether the condition requires a level of the subscription.</summary>
    public static bool IsVipExclusive(this Gate2? gate) => gate?.Find(static part => part.VipSubscription is not null)?.VipSubscription is { Unlock: > 0 };

    public static bool IsNotGate(this Gate2 gate) => gate.Operator is { Op: GateOp.NOT };

    /// <summary>Combines conditions with "and".</summary>
    public static Gate2 AndGate(params Gate2[] gates) => new() { Operator = new(GateOp.AND, [.. gates]) };

    private static List<Gate2> Parts(Gate2 gate) => gate.Operator?.Gates ?? (gate.When_ is { } version && Inside(version) is { } inner ? [inner] : []);

    /// <summary>Skips conditions with an invalid version. An exception here would break the whole screen.</summary>
    private static Gate2? Inside(WhenGate version) => Version.TryParse(version.Version, out _) && Gate2Handlers.ShouldEval(version) ? version.Gate : null;
}
