namespace QV.Config;

/// <summary>Stores the variables of one provider. Default values are evaluated on first use.</summary>
public sealed class VariableStore(SharedExpressionContext context)
{
    private Dictionary<string, double>? _values;

    public double Get(string id)
    {
        if (Find(id) is { } known) return known;
        var value = context.ExpressionVars.TryGetValue(id, out var variable) ? variable.DefaultValueExpression?.Compile(context).Evaluated ?? 0 : 0;
        Set(id, value);
        return value;
    }

    /// <summary>Returns null before the first use, without evaluating the default value.</summary>
    public double? Find(string id) => _values?.TryGetValue(id, out var value) == true ? value : null;

    public void Set(string id, double value) => (_values ??= [])[id] = value;
}
