namespace QV.Config;

/// <summary>An entry on the stack of formula providers: <c>using (context.Push(hero)) damage = skill.Amount;</c>.</summary>
public sealed class ExpressionContext : IDisposable
{
    private SharedExpressionContext _sharedContext = null!;
    private ExpressionContext? _parent;

    public IExpressionContextProvider? Source { get; private set; }

    /// <summary>The next lower entry.</summary>
    internal ExpressionContext? Previous { get; set; }

    /// <summary>Whether several stacks share this entry.</summary>
    internal bool IsInherited { get; set; }

    internal ExpressionContext Reset(IExpressionContextProvider? source, SharedExpressionContext sharedContext, ExpressionContext? previous,
        ExpressionContext? parent)
    {
        Source = source;
        _sharedContext = sharedContext;
        Previous = previous;
        _parent = parent;
        return this;
    }

    internal void Forget() => (Source, Previous) = (null, null);

    /// <summary>Removes the entry from the stack, with the parents that were pushed together with it.</summary>
    public void Dispose()
    {
        for (var context = this; context is not null;)
        {
            var parent = context._parent;
            context._parent = null;
            _sharedContext.Pop(context);
            context = parent;
        }
    }

    public void AddVariable(string id, double value) => Source!.SetVar(id, Source.GetVar(id) + value);
    public void SubVariable(string id, double value) => Source!.SetVar(id, Source.GetVar(id) - value);
    public void ScaleVariable(string id, double value) => Source!.SetVar(id, Source.GetVar(id) * value);
    public void SetVariable(string id, double value) => Source!.SetVar(id, value);
    public void ResetVariable(string id) =>
        Source!.SetVar(id, _sharedContext.ExpressionVars[id].DefaultValueExpression?.Compile(_sharedContext).Evaluated ?? 0);

    /// <param name="value">The upper limit; 0 means 1.</param>
    public void ClampVariable(string id, double value)
    {
        var (limit, now) = (value == 0 ? 1 : value, Source!.GetVar(id));
        Source.SetVar(id, now > limit ? limit : now < 0 ? 0 : now);
    }
}
