namespace Vantorial.Engine;

/// <summary>Arranges its children from top to bottom.</summary>
public sealed class VerticalGroup() : LineGroup(Axis.Vertical);
