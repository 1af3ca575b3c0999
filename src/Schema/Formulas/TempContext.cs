namespace QV.Config;

/// <summary>
/// Provides a single value, such as the amount of a heal. It stores no variables, so changes of variables go to the
/// providers below.
/// </summary>
public sealed class TempContext(SharedExpressionContext context, ExprOp key, double value) : IExpressionContextProvider
{
    public IExpressionContextProvider? ParentSource => null;
    public ExprVarType ProviderType => ExprVarType.Temp;
    public double GetVar(string exprVarId) => context.GetVar(exprVarId);
    public void SetVar(string exprVarId, double value) => context.SetVar(exprVarId, value);

    public bool TryGetValue(ExprOp variable, out double result)
    {
        result = variable == key ? value : 0;
        return variable == key;
    }
}
