namespace Vantorial.Engine;

/// <summary>
/// A member that scene files set and that copies of an object take over. Mark it <c>required</c> when the
/// component can't do without it: the content check then refuses a scene that leaves it out.
/// </summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class SetAttribute : Attribute
{
    /// <summary>The attribute's name in scene files, where it is not the member's name with its first letter lowered.</summary>
    public string? Name { get; init; }
}
