namespace Vantorial.Engine;

/// <summary>Marks components, with all derived ones, that files of bundles can't create: these may come from any server.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ShippedOnlyAttribute : Attribute;
