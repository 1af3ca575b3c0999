using QV.Config;

namespace QV;

/// <summary>
/// An event in a battle that can trigger skills. Heroes and enemies share the event numbers; the additional data
/// depends on the event. Formulas can read the damage and the gems.
/// </summary>
public sealed class SkillTriggerContext(int skillEvent, SharedExpressionContext formulas) : IExpressionContextProvider
{
    private readonly VariableStore _variables = new(formulas);

    public SkillTriggerContext(SkillTriggerType skillEvent, SharedExpressionContext formulas) : this((int)skillEvent, formulas) { }

    public int SkillEvent => skillEvent;
    public double Value { get; init; }
    public AffinityID Affinity { get; init; }

    /// <summary>The name of an egg or a phase.</summary>
    public string? EventName { get; init; }

    /// <summary>The other hero, enemy or skill that takes part in the event.</summary>
    public IExpressionContextProvider? Vs { get; init; }

    public double LastDamage { get; init; }
    public int LastGemCount { get; init; }
    public string? CurrencyId { get; set; }

    IExpressionContextProvider? IExpressionContextProvider.ParentSource => null;
    ExprVarType IExpressionContextProvider.ProviderType => ExprVarType.Temp;

    bool IExpressionContextProvider.TryGetValue(ExprOp key, out double value)
    {
        value = key switch { ExprOp.DAM => LastDamage, ExprOp.GEMS => LastGemCount, _ => 0 };
        return key is ExprOp.DAM or ExprOp.GEMS;
    }

    double IExpressionContextProvider.GetVar(string exprVarId) => _variables.Get(exprVarId);

    void IExpressionContextProvider.SetVar(string exprVarId, double value) => _variables.Set(exprVarId, value);
}
