namespace Vantorial.Engine;

/// <summary>
/// A plain class that belongs to the component that holds it (a curve, an event list, a row of settings):
/// copying the component copies it too, where an asset would be shared.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OwnedAttribute : Attribute;
