namespace QV.Server;

/// <summary>Identifies the record of an event.</summary>
internal readonly record struct EventKind(string Schema, string Category, string Name)
{
    public override string ToString() => $"{Schema} {Category} {Name}";
}
