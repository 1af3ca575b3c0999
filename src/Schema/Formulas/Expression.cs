using System.Globalization;
using System.Runtime.CompilerServices;

namespace QV.Config;

/// <summary>
/// A formula. The configuration stores its terms in infix order; it is compiled on first use. Statistics and variables
/// are looked up on each evaluation, in the context for which the formula was compiled.
/// </summary>
public partial class Expression : IFormattable
{
    public static readonly Expression Zero = new(0), One = new(1), MinusOne = new(-1);

    /// <summary>Replaces a divisor of 0.</summary>
    private const double NearlyZero = 0.00000001;

    /// <summary>Up to this number of terms, the evaluation uses the stack instead of the heap.</summary>
    private const int MaxStackTerms = 64;

    private Step[]? _steps;
    private SharedExpressionContext? _context;
    private double _constant;
    private bool _compiling;

    /// <summary>A step of the compiled formula in postfix order.</summary>
    private readonly record struct Step(ExprOp Op, double Constant, ExprVar? Variable);

    public Expression(double constantValue) : this([]) => (_steps, _constant) = ([], constantValue);

    public bool IsConstant => Terms is not { Count: > 0 };

    /// <summary>The current value.</summary>
    public double Evaluated
    {
        get
        {
            var steps = _steps ?? Compile(null)._steps!;
            if (steps.Length == 0) return _constant;
            CheckStack();
            return steps.Length <= MaxStackTerms ? Evaluate(steps, stackalloc double[steps.Length]) : Evaluate(steps, new double[steps.Length]);
        }
    }

    // --- Compilation from infix to postfix order

    /// <summary>Compiles the formula once. Afterwards it is bound to that context.</summary>
    public Expression Compile(SharedExpressionContext? context)
    {
        if (_steps is not null) return this;
        CheckStack();
        if (_compiling) throw new InvalidOperationException("a variable's default value needs the variable itself");
        _compiling = true;
        try { _steps = Order(Terms ?? [], context); }
        finally { _compiling = false; }
        _context = context;
        return this;
    }

    /// <summary>A formula is compiled and evaluated inside of those that need its variable.</summary>
    private static void CheckStack()
    {
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) throw new InvalidOperationException("too many variables need each other");
    }

    internal static IReadOnlyList<Expression> CompileAll(List<Expression>? formulas, SharedExpressionContext? context)
    {
        if (formulas is null) return [];
        foreach (var formula in formulas) formula.Compile(context);
        return formulas;
    }

    private static Step[] Order(List<ExprTerm> terms, SharedExpressionContext? context)
    {
        var output = new List<Step>(terms.Count);
        var operators = new Stack<ExprOp>();
        // The id of a variable, kept until its closing bracket.
        string? literal = null;
        foreach (var term in terms)
        {
            var precedence = ExprTerm.Precedence(term.Stat);
            if (term.Stat == ExprOp.Close) CloseBracket();
            else if (precedence is 1 or -1) operators.Push(term.Stat);
            else if (term.Stat == ExprOp.Literal) literal = term.Literal;
            else if (precedence == 0) output.Add(new(term.Stat, term.Constant, null));
            else
            {
                var rightAssociative = term.Stat is ExprOp.Exp or ExprOp.iExp;
                while (operators.TryPeek(out var top) && (rightAssociative ? ExprTerm.Precedence(top) > precedence : ExprTerm.Precedence(top) >= precedence))
                    output.Add(new(operators.Pop(), 0, null));
                operators.Push(term.Stat);
            }
        }
        while (operators.TryPop(out var left))
            if (left != ExprOp.Open) output.Add(new(left, 0, null));
        return [.. output];

        void CloseBracket()
        {
            while (operators.TryPeek(out var top) && top != ExprOp.Open) output.Add(new(operators.Pop(), 0, null));
            if (!operators.TryPop(out _)) throw new FormatException("the formula has a closing bracket without an opening one");
            if (!operators.TryPeek(out var function) || ExprTerm.Precedence(function) != 1) return;
            operators.Pop();
            output.Add(new(function, 0, function is ExprOp.Var or ExprOp.Default ? Variable() : null));
        }

        ExprVar Variable()
        {
            if (context is null || literal is null || !context.ExpressionVars.TryGetValue(literal, out var variable))
                throw new KeyNotFoundException($"a formula asks for the variable {literal}, which doesn't exist");
            (variable.DefaultValueExpression ?? throw new FormatException($"the variable {literal} has no default value")).Compile(context);
            literal = null;
            return variable;
        }
    }

    private double Evaluate(Step[] steps, Span<double> operands)
    {
        var count = 0;
        foreach (ref readonly var step in steps.AsSpan())
        {
            switch (step.Op)
            {
                case ExprOp.Constant: operands[count++] = step.Constant; continue;
                case ExprOp.Var: operands[count++] = _context!.GetVar(step.Variable!); continue;
                case ExprOp.Default: operands[count++] = step.Variable!.DefaultValueExpression!.Evaluated; continue;
                case > ExprOp.Constant: operands[count++] = _context?[step.Op] ?? 0; continue;
            }
            var arguments = step.Op is ExprOp.Floor or ExprOp.Round or ExprOp.Ceil or ExprOp.Rand ? 1 : 2;
            if (count < arguments) throw new FormatException($"the formula has too few operands for {step.Op}");
            ref var a = ref operands[count - arguments];
            var b = operands[count - 1];
            a = step.Op switch
            {
                ExprOp.Add => a + b,
                ExprOp.Sub => a - b,
                ExprOp.iSub => b - a,
                ExprOp.Mul => a * b,
                ExprOp.Div => a / (b == 0 ? NearlyZero : b),
                ExprOp.iDiv => b / (a == 0 ? NearlyZero : a),
                ExprOp.Exp => Math.Pow(a, b),
                ExprOp.iExp => MathF.Pow((float)b, (float)a),
                ExprOp.Floor => Math.Floor(a),
                ExprOp.Round => Math.Round(a),
                ExprOp.Ceil => Math.Ceiling(a),
                _ => (_context ?? throw new InvalidOperationException("a formula with random values needs a context")).RandomRange(1, a),
            };
            count -= arguments - 1;
        }
        return count > 0 ? operands[count - 1] : throw new FormatException("the formula has no result");
    }

    // --- Snapshots

    /// <summary>Returns each statistic and variable of the formula once, with its current value.</summary>
    public List<ExprTerm> Snapshot()
    {
        var terms = new List<ExprTerm>();
        foreach (var step in _steps ?? [])
        {
            if (step.Variable is null && step.Op <= ExprOp.Constant) continue;
            var id = step.Variable?.ExprVarId;
            if (terms.Exists(other => other.Stat == step.Op && other.ExprVar == step.Variable)) continue;
            var term = new ExprTerm(step.Op) { ExprVar = step.Variable, EValue = ValueOf(step) };
            if (id is not null) term.Literal = id;
            terms.Add(term);
        }
        return terms;
    }

    private double ValueOf(in Step step) => step.Op switch
    {
        ExprOp.Var => _context!.GetVar(step.Variable!),
        ExprOp.Default => step.Variable!.DefaultValueExpression!.Evaluated,
        _ => _context?[step.Op] ?? 0,
    };

    // --- Conversions

    /// <summary>Evaluates "basevalue compare this".</summary>
    public bool CompareFrom(ComparisonType compare, int basevalue)
    {
        long value = this;
        return compare switch
        {
            ComparisonType.eq => basevalue == value,
            ComparisonType.lt => basevalue < value,
            ComparisonType.lte => basevalue <= value,
            ComparisonType.gt => basevalue > value,
            ComparisonType.gte => basevalue >= value,
            _ => basevalue != value,
        };
    }

    public static implicit operator double(Expression? expression) => expression?.Evaluated ?? 0;
    public static implicit operator float(Expression? expression) => (float)(expression?.Evaluated ?? 0);

    /// <summary>Rounds half to even and saturates at the limits of the type.</summary>
    public static implicit operator long(Expression? expression) => (long)Math.Round(expression?.Evaluated ?? 0);

    /// <inheritdoc cref="implicit operator long(Expression)"/>
    public static implicit operator int(Expression? expression) => (int)Math.Round(expression?.Evaluated ?? 0);

    public static double operator *(Expression one, double other) => one.Evaluated * other;
    public static double operator *(double one, Expression other) => one * other.Evaluated;
    public static double operator /(Expression one, double other) => one.Evaluated / other;
    public static double operator /(double one, Expression other) => one / other.Evaluated;
    public static double operator +(Expression one, double other) => one.Evaluated + other;
    public static double operator +(double one, Expression other) => one + other.Evaluated;
    public static double operator -(Expression one, double other) => one.Evaluated - other;
    public static double operator -(double one, Expression other) => one - other.Evaluated;

    public string ToString(string? format, IFormatProvider? formatProvider) => Evaluated.ToString(format, CultureInfo.CurrentCulture);

    public override string ToString() => ToString(null, null);
}
