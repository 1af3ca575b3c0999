using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Gives each routine its own stack of formula contexts.</summary>
public sealed class FormulaStacks(SharedExpressionContext formulas) : IRoutineState
{
    public object? Inherit() => formulas.Inherit();
    public object? Exchange(object? state) => formulas.Exchange(state);
}
