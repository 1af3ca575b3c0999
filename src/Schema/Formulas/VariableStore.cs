namespace QV.Config;

/// <summary>Stores the variables of one provider. Default values are evaluated on first use.</summary>
public sealed class VariableStore(SharedExpressionContext context)
{
    private Dictionary<string, double>? _values;

    public double Get(string id)
    {
        if (_values?.TryGetValue(id, out var value) == true) return value;
        value = context.ExpressionVars.TryGetValue(id, out var variable) ? variable.DefaultValueExpression?.Compile(context).Evaluated ?? 0 : 0;
        Set(id, value);
        return value;
    }

    public void Set(string id, double value) => (_values ??= [])[id] = value;
}
