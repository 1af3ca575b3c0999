namespace QV.Config;

/// <summary>
/// Who answers formulas: a stack of battle, heroes, enemies and skills. A statistic comes from the nearest that knows it,
/// a variable from the nearest of the kind that owns it. What nobody above holds, the context itself keeps.
/// </summary>
public sealed class SharedExpressionContext : IConfigSetup, IExpressionContextProvider
{
    private readonly VariableStore _store;
    private readonly Stack<ExpressionContext> _contextCache = new();
    private readonly ExpressionContext _bottom;
    private ExpressionContext _stackTop;

    /// <summary>The variables of the present configuration.</summary>
    public OrderedMap<string, ExprVar> ExpressionVars { get; private set; } = [];

    /// <summary>For formulas with luck in them.</summary>
    public Random Random { get; set; } = new();

    public IExpressionContextProvider? ParentSource => null;
    public ExprVarType ProviderType => ExprVarType.Runtime;

    public SharedExpressionContext()
    {
        _store = new(this);
        _bottom = _stackTop = new ExpressionContext().Reset(this, this, null, null);
    }

    public void Setup(Data data) => ExpressionVars = data.ExpressionVars;

    public double RandomRange(double minimum, double maximum) => (maximum - minimum) * Random.NextDouble() + minimum;

    /// <summary>The provider answers until its context is disposed of; its parents come first, and go with it.</summary>
    public ExpressionContext Push(IExpressionContextProvider? provider)
    {
        var parent = provider?.ParentSource is { } source ? Push(source) : null;
        var context = _contextCache.TryPop(out var kept) ? kept : new();
        return _stackTop = context.Reset(provider, this, _stackTop, parent);
    }

    /// <summary>The same for a single number.</summary>
    public ExpressionContext Push(ExprOp key, double value) => Push(new TempContext(this, key, value));

    /// <summary>Those above it stay. One that is not there changes nothing.</summary>
    internal void Pop(ExpressionContext context)
    {
        if (context == _bottom) return;
        if (context == _stackTop) _stackTop = context.Previous!;
        else
        {
            var above = _stackTop;
            while (above is not null && above.Previous != context) above = above.Previous;
            if (above is null) return;
            above.Previous = context.Previous;
        }
        context.Forget();
        _contextCache.Push(context);
    }

    /// <summary>0 if nobody knows it.</summary>
    public double this[ExprOp key]
    {
        get
        {
            for (var context = _stackTop; context != _bottom; context = context.Previous!)
                if (context.Source?.TryGetValue(key, out var value) == true) return value;
            return 0;
        }
    }

    public double GetVar(ExprVar exprVar) => GetContext(exprVar.ContextOwner).Source!.GetVar(exprVar.ExprVarId);

    public ExpressionContext GetContext(ExprVarType owner)
    {
        for (var context = _stackTop; context != _bottom; context = context.Previous!)
            if (context.Source is { } source && Holds(source.ProviderType, owner)) return context;
        return _bottom;
    }

    public ExpressionContext GetContext(string exprVarId) => GetContext(ExpressionVars[exprVarId].ContextOwner);

    public double GetVar(string exprVarId) => _store.Get(exprVarId);
    public void SetVar(string exprVarId, double value) => _store.Set(exprVarId, value);

    bool IExpressionContextProvider.TryGetValue(ExprOp key, out double value)
    {
        value = 0;
        return true;
    }

    private static bool Holds(ExprVarType provider, ExprVarType owner) => provider switch
    {
        ExprVarType.Temp => false,
        ExprVarType.Runtime => true,
        ExprVarType.Skill => owner is ExprVarType.Skill or ExprVarType.SubSkill,
        _ => provider == owner,
    };
}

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
