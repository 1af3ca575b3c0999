namespace Vantorial.Engine;

/// <summary>
/// Marks a member that scene files can set. Copies of an object keep its value. Members declared <c>required</c> must
/// be set in scene files; the content check reports missing ones.
/// </summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class SetAttribute : Attribute
{
    /// <summary>The attribute's name in scene files, if it differs from the member's name in camel case.</summary>
    public string? Name { get; init; }
}
