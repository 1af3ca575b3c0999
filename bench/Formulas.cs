using BenchmarkDotNet.Attributes;
using QV.Config;
using QV.Content;

namespace Vantorial.Bench;

/// <summary>Evaluation of a typical skill formula. Goals: under 200 ns, no allocations.</summary>
[MemoryDiagnoser]
public class Formulas
{
    private readonly SharedExpressionContext _context = new();
    private Expression _formula = null!;

    [GlobalSetup]
    public void Setup()
    {
        _context.ExpressionVars["charge"] = new("charge", ExprVarType.Skill) { DefaultValueExpression = new(2) };
        _formula = Formula.Parse("floor(ATK * (1.5 + LVL * 0.02)) + $charge * 10").Compile(_context);
        _context.Push(ExprOp.LVL, 30);
        _context.Push(ExprOp.ATK, 240);
    }

    [Benchmark]
    public double Evaluate() => _formula.Evaluated;
}
