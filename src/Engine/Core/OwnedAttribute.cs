namespace Vantorial.Engine;

/// <summary>
/// Marks a plain class as data of the component that holds it, such as a curve or an event list. Copying the component
/// copies the data too; assets are shared instead.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OwnedAttribute : Attribute;
