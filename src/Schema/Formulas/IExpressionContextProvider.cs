namespace QV.Config;

/// <summary>Answers formulas while it is on the stack.</summary>
public interface IExpressionContextProvider
{
    /// <summary>Whose numbers and variables it shares.</summary>
    IExpressionContextProvider? ParentSource { get; }

    ExprVarType ProviderType { get; }
    void SetVar(string exprVarId, double value);
    double GetVar(string exprVarId);
    bool TryGetValue(ExprOp key, out double value);
}
