namespace QV;

/// <summary>An operation that fills binding points itself: it gets the object and the whole model.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BindDataAttribute(params string[] properties) : Attribute
{
    public IReadOnlyList<string> Properties { get; } = properties;
}
