namespace QV.Config;

/// <summary>The variables of one provider. Each begins with its default, taken when it is first read.</summary>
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
