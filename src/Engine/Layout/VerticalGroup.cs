namespace Vantorial.Engine;

/// <summary>Children below each other, from the top down.</summary>
public sealed class VerticalGroup() : LineGroup(Axis.Vertical);
