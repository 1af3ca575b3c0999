namespace QV.Config;

/// <summary>A single number, say a heal in progress. It holds no variables: what changes one meanwhile changes it for good.</summary>
public sealed class TempContext(SharedExpressionContext context, ExprOp key, double value) : IExpressionContextProvider
{
    public IExpressionContextProvider? ParentSource => null;
    public ExprVarType ProviderType => ExprVarType.Temp;
    public double GetVar(string exprVarId) => context.GetVar(exprVarId);
    public void SetVar(string exprVarId, double value) => context.SetVar(exprVarId, value);

    public bool TryGetValue(ExprOp asked, out double found)
    {
        found = asked == key ? value : 0;
        return asked == key;
    }
}
