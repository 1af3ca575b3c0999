namespace Quorvik.Ostrim;

/// <summary>The name of a member in JSON. By default, its own name with a small first letter.</summary>
[AttributeUsage(AttributeTargets.Property)]
internal sealed class JsonPropertyAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
