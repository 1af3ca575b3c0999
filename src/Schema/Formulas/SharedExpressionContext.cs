namespace QV.Config;

/// <summary>
/// The context in which formulas are evaluated: a stack of providers such as the battle, heroes, enemies and skills. A
/// statistic comes from the topmost provider that has it, a variable from the topmost provider of the type that owns
/// it. Other variables are stored in the context itself. Routines have their own stacks, see <see cref="Exchange"/>.
/// </summary>
public sealed class SharedExpressionContext : IConfigSetup, IExpressionContextProvider
{
    private readonly VariableStore _store;
    private readonly ExpressionContext _bottom;
    private Stacks _stacks = new();

    /// <summary>The variables of the current configuration.</summary>
    public OrderedMap<string, ExprVar> ExpressionVars { get; private set; } = [];

    /// <summary>The random numbers for formulas.</summary>
    public Random Random { get; set; } = new();

    public IExpressionContextProvider? ParentSource => null;
    public ExprVarType ProviderType => ExprVarType.Runtime;

    public SharedExpressionContext()
    {
        _store = new(this);
        _bottom = new ExpressionContext().Reset(this, this, null, null);
    }

    public void Setup(Data data) => ExpressionVars = data.ExpressionVars;

    /// <summary>
    /// Shares all providers with the context of the previous configuration, since a battle that has begun with that one still
    /// evaluates its formulas.
    /// </summary>
    public void Continue(SharedExpressionContext previous) => _stacks = previous._stacks;

    public double RandomRange(double minimum, double maximum) => (maximum - minimum) * Random.NextDouble() + minimum;

    /// <summary>Pushes a provider and its parents. Dispose the result to remove them.</summary>
    public ExpressionContext Push(IExpressionContextProvider? provider)
    {
        var parent = provider?.ParentSource is { } source ? Push(source) : null;
        var context = _stacks.Unused.TryPop(out var kept) ? kept : new();
        return _stacks.Top = context.Reset(provider, this, _stacks.Top, parent);
    }

    /// <summary>Pushes a provider for a single value.</summary>
    public ExpressionContext Push(ExprOp key, double value) => Push(new TempContext(this, key, value));

    /// <summary>Adds a provider below all stacks. Dispose the result to remove it.</summary>
    public ExpressionContext PushForAll(IExpressionContextProvider provider) =>
        _stacks.Common = new ExpressionContext().Reset(provider, this, _stacks.Common, null);

    /// <summary>Returns the current stack, as the base for the stack of a new routine.</summary>
    public object? Inherit()
    {
        for (var context = _stacks.Top; context is { IsInherited: false }; context = context.Previous) context.IsInherited = true;
        return _stacks.Top;
    }

    /// <summary>Replaces the current stack and returns the previous one. Null is an empty stack.</summary>
    public object? Exchange(object? stack)
    {
        var previous = _stacks.Top;
        _stacks.Top = (ExpressionContext?)stack;
        return previous;
    }

    /// <summary>Removes an entry but keeps those above it. Does nothing if it isn't on the stack.</summary>
    internal void Pop(ExpressionContext context)
    {
        if (!Remove(context, ref _stacks.Top) && !Remove(context, ref _stacks.Common)) return;
        // Other stacks may still contain this entry, so it can't be reused.
        if (context.IsInherited) return;
        context.Forget();
        _stacks.Unused.Push(context);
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

    /// <summary>Returns the statistic, or 0 if no provider has it.</summary>
    public double this[ExprOp key]
    {
        get
        {
            for (var context = _stacks.Top; context is not null; context = context.Previous)
                if (context.Source?.TryGetValue(key, out var value) == true) return value;
            for (var context = _stacks.Common; context is not null; context = context.Previous)
                if (context.Source?.TryGetValue(key, out var value) == true) return value;
            return 0;
        }
    }

    public double GetVar(ExprVar exprVar) => GetContext(exprVar.ContextOwner).Source!.GetVar(exprVar.ExprVarId);

    public ExpressionContext GetContext(ExprVarType owner) => Find(_stacks.Top, owner) ?? Find(_stacks.Common, owner) ?? _bottom;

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

    private sealed class Stacks
    {
        /// <summary>The top of the current routine's stack.</summary>
        public ExpressionContext? Top;

        /// <summary>The providers below all stacks.</summary>
        public ExpressionContext? Common;

        public readonly Stack<ExpressionContext> Unused = new();
    }
}
