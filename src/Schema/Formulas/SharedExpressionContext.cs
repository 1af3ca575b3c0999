namespace QV.Config;

/// <summary>
/// Who answers formulas: a stack of battle, heroes, enemies and skills. A statistic comes from the nearest that knows it,
/// a variable from the nearest of the kind that owns it. What nobody above holds, the context itself keeps.
/// Routines that wait in the middle of their work each have a stack of their own, see <see cref="Exchange"/>.
/// </summary>
public sealed class SharedExpressionContext : IConfigSetup, IExpressionContextProvider
{
    private readonly VariableStore _store;
    private readonly Stack<ExpressionContext> _contextCache = new();
    private readonly ExpressionContext _bottom;
    private ExpressionContext? _stackTop;

    /// <summary>Below every stack.</summary>
    private ExpressionContext? _common;

    /// <summary>The variables of the present configuration.</summary>
    public OrderedMap<string, ExprVar> ExpressionVars { get; private set; } = [];

    /// <summary>For formulas with luck in them.</summary>
    public Random Random { get; set; } = new();

    public IExpressionContextProvider? ParentSource => null;
    public ExprVarType ProviderType => ExprVarType.Runtime;

    public SharedExpressionContext()
    {
        _store = new(this);
        _bottom = new ExpressionContext().Reset(this, this, null, null);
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

    /// <summary>The provider answers on every stack, after all that is pushed there, until its context is disposed of.</summary>
    public ExpressionContext PushForAll(IExpressionContextProvider provider) => _common = new ExpressionContext().Reset(provider, this, _common, null);

    /// <summary>Returns the present stack, for a routine that starts on top of it.</summary>
    public object? Inherit()
    {
        for (var context = _stackTop; context is { IsInherited: false }; context = context.Previous) context.IsInherited = true;
        return _stackTop;
    }

    /// <summary>Replaces the present stack, and returns it. Null is an empty one.</summary>
    public object? Exchange(object? stack)
    {
        var former = _stackTop;
        _stackTop = (ExpressionContext?)stack;
        return former;
    }

    /// <summary>Those above it stay. One that is not there changes nothing.</summary>
    internal void Pop(ExpressionContext context)
    {
        if (!Remove(context, ref _stackTop) && !Remove(context, ref _common)) return;
        // Other stacks may still stand on it.
        if (context.IsInherited) return;
        context.Forget();
        _contextCache.Push(context);
    }

    private static bool Remove(ExpressionContext context, ref ExpressionContext? top)
    {
        if (context == top)
        {
            top = context.Previous;
            return true;
        }
        var above = top;
        while (above is not null && above.Previous != context) above = above.Previous;
        if (above is null) return false;
        above.Previous = context.Previous;
        return true;
    }

    /// <summary>0 if nobody knows it.</summary>
    public double this[ExprOp key]
    {
        get
        {
            for (var context = _stackTop; context is not null; context = context.Previous)
                if (context.Source?.TryGetValue(key, out var value) == true) return value;
            for (var context = _common; context is not null; context = context.Previous)
                if (context.Source?.TryGetValue(key, out var value) == true) return value;
            return 0;
        }
    }

    public double GetVar(ExprVar exprVar) => GetContext(exprVar.ContextOwner).Source!.GetVar(exprVar.ExprVarId);

    public ExpressionContext GetContext(ExprVarType owner) => Find(_stackTop, owner) ?? Find(_common, owner) ?? _bottom;

    private static ExpressionContext? Find(ExpressionContext? context, ExprVarType owner)
    {
        while (context is not null && !(context.Source is { } source && Holds(source.ProviderType, owner))) context = context.Previous;
        return context;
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
