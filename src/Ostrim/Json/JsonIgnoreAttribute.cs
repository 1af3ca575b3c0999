namespace Quorvik.Ostrim;

/// <summary>Hides a member from the serializers of one target, such as the log.</summary>
[AttributeUsage(AttributeTargets.Property, AllowMultiple = true)]
internal sealed class JsonIgnoreAttribute(string target) : Attribute
{
    public string Target { get; } = target;
}
