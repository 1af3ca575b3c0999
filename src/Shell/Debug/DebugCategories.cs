namespace QV;

/// <summary>The categories of the developers' page, in their order.</summary>
public sealed class DebugCategories
{
    private readonly List<Type> _all = [];

    public void Add(Type category) => _all.Add(category);

    /// <summary>Returns new instances, which belong to one opening of the page.</summary>
    public IEnumerable<DebugCategory> Create() =>
        _all.Select(static type => (DebugCategory)Activator.CreateInstance(type)!).OrderBy(static category => category.Order);
}
