namespace QV;

[AttributeUsage(AttributeTargets.Property)]
public sealed class DataMemberAttribute : Attribute
{
    public int Index { get; init; }
}
