using QV.Config;
using QV.Content;

namespace QV.Tests;

public class FormulaTests
{
    [Theory]
    [InlineData("1 + 2 * 3", 7)]
    [InlineData("(1 + 2) * -3", -9)]
    [InlineData("-2 ^ 2", -4)]
    [InlineData("8 / -2 / 2", -2)]
    [InlineData("2 ^ -2 + 1", 1.25)]
    [InlineData("(10 / -(1 + 1)) - -ATK", 2)]
    [InlineData("floor(ATK * 1.5) + $charge", 12)]
    [InlineData("default($charge) * 2 - 1", 3)]
    public void Formulas_follow_the_usual_precedence(string text, double value)
    {
        var context = new SharedExpressionContext();
        context.ExpressionVars["charge"] = new("charge", ExprVarType.Skill) { DefaultValueExpression = new(2) };
        using (context.Push(ExprOp.ATK, 7)) Assert.Equal(value, Formula.Parse(text).Compile(context).Evaluated);
    }

    [Theory]
    [InlineData("1 +")]
    [InlineData("(1")]
    [InlineData("1)")]
    [InlineData("atk")]
    [InlineData("floor 2")]
    [InlineData("2 ^ * 3")]
    public void Invalid_formulas_are_refused(string text) => Assert.Throws<FormatException>(() => Formula.Parse(text));
}
