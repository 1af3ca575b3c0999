namespace QV.Config;

public partial class ExprTerm
{
    /// <summary>The variable, if the term was recorded from one.</summary>
    public ExprVar? ExprVar { get; internal set; }

    /// <summary>Returns the operator precedence. Below 2 are only brackets and functions; 0 is for values.</summary>
    internal static int Precedence(ExprOp op) => op switch
    {
        ExprOp.Literal => 5,
        ExprOp.Exp or ExprOp.iExp => 4,
        ExprOp.Mul or ExprOp.Div or ExprOp.iDiv => 3,
        ExprOp.Add or ExprOp.Sub or ExprOp.iSub => 2,
        ExprOp.Open => -1,
        ExprOp.Close => -2,
        ExprOp.Floor or ExprOp.Round or ExprOp.Ceil or ExprOp.Rand or ExprOp.Var or ExprOp.Default => 1,
        _ => 0,
    };
}
