using QV.Config;

namespace QV.Tests;

public class ExpressionTests
{
    private readonly SharedExpressionContext _context = new();

    /// <summary>Parses terms as stored in the configuration: numbers, operators, and "#id" for the name of a variable.</summary>
    private static Expression Formula(string terms) => new(
    [
        .. terms.Split(' ').Select(term =>
            double.TryParse(term, out var number) ? new ExprTerm(ExprOp.Constant) { Constant = number }
            : term[0] == '#' ? new(ExprOp.Literal) { Literal = term[1..] }
            : new(Enum.Parse<ExprOp>(term, ignoreCase: true))),
    ]);

    [Theory]
    [InlineData("2 Sub 3 Sub 4", -5)]
    [InlineData("2 Exp 3 Exp 2", 512)]
    [InlineData("2 Add 3 Mul 4", 14)]
    [InlineData("Open 2 Add 3 Close Mul 4", 20)]
    [InlineData("2 ISub 5", 3)]
    [InlineData("6 IDiv 3", 0.5)]
    [InlineData("2 IExp 3", 9)]
    [InlineData("1 Div 0", 100000000)]
    [InlineData("Round Open 2.5 Close", 2)]
    [InlineData("Round Open 3.5 Close", 4)]
    [InlineData("Floor Open 2.7 Close Mul 2", 4)]
    [InlineData("Floor Open 2.7 Mul Open 1 Add 1 Close Close", 5)]
    [InlineData("COST Add 1", 1)]
    public void Formulas_are_evaluated_correctly(string terms, double value) =>
        Assert.Equal(value, Formula(terms).Compile(_context).Evaluated, 9);

    [Theory]
    [InlineData("2 Close")]
    [InlineData("2 Add")]
    [InlineData("Var Open #nothing Close")]
    public void Invalid_formulas_throw(string terms) => Assert.ThrowsAny<Exception>(() => Formula(terms).Compile(_context).Evaluated);

    [Fact]
    public void The_topmost_provider_with_a_statistic_is_used()
    {
        var formula = Formula("ATK Mul HEAL").Compile(_context);
        using (_context.Push(ExprOp.HEAL, 5))
        using (_context.Push(ExprOp.ATK, 3))
        {
            Assert.Equal(15, formula.Evaluated);
            using (_context.Push(ExprOp.ATK, 10)) Assert.Equal(50, (int)formula);
            Assert.Equal([(ExprOp.ATK, 3), (ExprOp.HEAL, 5)], formula.Snapshot().Select(term => (term.Stat, (int)term.EValue)));
        }
        Assert.Equal(0, formula.Evaluated);
    }

    [Fact]
    public void Variables_belong_to_the_topmost_provider_of_their_type()
    {
        Declare("charge", ExprVarType.Skill, "2");
        Declare("rage", ExprVarType.Hero, "Default Open #charge Close Mul 10");
        var formula = Formula("Var Open #charge Close Add Var Open #rage Close").Compile(_context);
        var hero = new Provider(_context, ExprVarType.Hero);
        var skill = new Provider(_context, ExprVarType.Skill, hero);
        var part = new Provider(_context, ExprVarType.SubSkill, skill);
        using (_context.Push(part))
        {
            Assert.Equal(22, formula.Evaluated);
            _context.GetContext("charge").AddVariable("charge", 3);
            _context.GetContext("rage").ClampVariable("rage", 7);
            Assert.Equal((5, 7, 12), (skill.GetVar("charge"), hero.GetVar("rage"), formula.Evaluated));
            _context.GetContext("charge").ResetVariable("charge");
        }
        Assert.Equal(2, skill.GetVar("charge"));
        // Without an owner, the variable is stored in the context.
        Assert.Equal(22, formula.Evaluated);
    }

    [Fact]
    public void A_variable_without_a_default_value_is_reset_to_0()
    {
        _context.ExpressionVars["rage"] = new("rage", ExprVarType.Hero);
        _context.GetContext("rage").SetVariable("rage", 3);
        _context.GetContext("rage").ResetVariable("rage");
        Assert.Equal(0, _context.GetVar("rage"));
    }

    [Fact]
    public void Variables_changed_during_a_heal_keep_their_value()
    {
        Declare("rage", ExprVarType.Hero, "1");
        var hero = new Provider(_context, ExprVarType.Hero);
        using (_context.Push(hero))
        using (_context.Push(ExprOp.HEAL, 50)) _context.GetContext("rage").AddVariable("rage", 2);
        Assert.Equal(3, hero.GetVar("rage"));
    }

    [Fact]
    public void Circular_variable_defaults_are_rejected()
    {
        Declare("a", ExprVarType.Battle, "Var Open #b Close");
        Declare("b", ExprVarType.Battle, "Var Open #a Close");
        Assert.Throws<InvalidOperationException>(() => Formula("Var Open #a Close").Compile(_context));
    }

    /// <summary>They would exceed the stack while the first one is compiled, or else while it is evaluated.</summary>
    [Theory]
    [InlineData("Var")]
    [InlineData("Default")]
    public void Too_many_variables_that_need_each_other_are_rejected(string operation)
    {
        const int variables = 100_000;
        Declare("0", ExprVarType.Battle, "1");
        for (var i = 1; i <= variables; i++) Declare($"{i}", ExprVarType.Battle, $"{operation} Open #{i - 1} Close");
        var formula = Formula($"Var Open #{variables} Close");
        Assert.Throws<InvalidOperationException>(() => formula.Compile(_context));
        for (var i = 1; i <= variables; i++) _context.ExpressionVars[$"{i}"].DefaultValueExpression!.Compile(_context);
        Assert.Throws<InvalidOperationException>(() => formula.Compile(_context).Evaluated);
    }

    [Fact]
    public void A_provider_can_be_removed_from_the_middle_of_the_stack()
    {
        var middle = _context.Push(ExprOp.ATK, 1);
        using var top = _context.Push(ExprOp.DEF, 2);
        middle.Dispose();
        middle.Dispose();
        Assert.Equal((0, 2), (_context[ExprOp.ATK], _context[ExprOp.DEF]));
    }

    [Theory]
    [InlineData(ComparisonType.lt, 3, "5", true)]
    [InlineData(ComparisonType.gte, 3, "2.5", true)]
    [InlineData(ComparisonType.eq, 2, "2.5", true)]
    [InlineData(ComparisonType.ne, 2, "2.5", false)]
    public void Comparisons_use_integers(ComparisonType compare, int number, string terms, bool holds) =>
        Assert.Equal(holds, Formula(terms).CompareFrom(compare, number));

    [Theory]
    [InlineData(2.5, 2, 2)]
    [InlineData(3e9, 3_000_000_000, int.MaxValue)]
    [InlineData(-1e19, long.MinValue, int.MinValue)]
    [InlineData(double.NaN, 0, 0)]
    public void Conversions_to_integers_saturate(double value, long whole, int small)
    {
        var formula = new Expression(value);
        Assert.Equal((whole, small), ((long)formula, (int)formula));
    }

    private void Declare(string id, ExprVarType owner, string byDefault) =>
        _context.ExpressionVars[id] = new(id, owner) { DefaultValueExpression = Formula(byDefault) };

    private sealed class Provider(SharedExpressionContext context, ExprVarType type, IExpressionContextProvider? parent = null) : IExpressionContextProvider
    {
        private readonly VariableStore _store = new(context);

        public IExpressionContextProvider? ParentSource => parent;
        public ExprVarType ProviderType => type;
        public double GetVar(string id) => _store.Get(id);
        public void SetVar(string id, double value) => _store.Set(id, value);

        public bool TryGetValue(ExprOp key, out double value)
        {
            value = 0;
            return false;
        }
    }
}
