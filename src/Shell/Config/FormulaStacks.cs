using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets every routine have its own stack of those who answer formulas.</summary>
public sealed class FormulaStacks(SharedExpressionContext formulas) : IRoutineState
{
    public object? Inherit() => formulas.Inherit();
    public object? Exchange(object? state) => formulas.Exchange(state);
}
