namespace QV.Config;

/// <summary>Provides statistics and variables to formulas while it is on the stack.</summary>
public interface IExpressionContextProvider
{
    /// <summary>The provider whose statistics and variables are also available.</summary>
    IExpressionContextProvider? ParentSource { get; }

    ExprVarType ProviderType { get; }
    void SetVar(string exprVarId, double value);
    double GetVar(string exprVarId);
    bool TryGetValue(ExprOp key, out double value);
}
