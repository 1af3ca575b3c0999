using QV.Config;

namespace QV.Profile;

/// <summary>Provides the hero's statistics to formulas.</summary>
public partial class Hero : IExpressionContextProvider
{
    private VariableStore? _variables;

    IExpressionContextProvider? IExpressionContextProvider.ParentSource => null;
    ExprVarType IExpressionContextProvider.ProviderType => ExprVarType.Hero;

    private VariableStore Variables => _variables ??= new(_data!.SharedExpressionContext);

    bool IExpressionContextProvider.TryGetValue(ExprOp key, out double value)
    {
        double? cached = key switch
        {
            ExprOp.ATK or ExprOp.bATK => Attack,
            ExprOp.HP or ExprOp.bHP => Health,
            ExprOp.RCV or ExprOp.bRCV => Recovery,
            ExprOp.LVL => Level,
            ExprOp.AWK => AwakeningLevel,
            _ => null,
        };
        value = cached ?? 0;
        return cached is not null;
    }

    double IExpressionContextProvider.GetVar(string exprVarId) => Variables.Get(exprVarId);

    void IExpressionContextProvider.SetVar(string exprVarId, double value) => Variables.Set(exprVarId, value);
}
