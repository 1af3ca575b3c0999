namespace QV;

/// <summary>Marks a method that fills binding points itself. It receives the object and the whole model.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BindDataAttribute(params string[] properties) : Attribute
{
    public IReadOnlyList<string> Properties { get; } = properties;
}
