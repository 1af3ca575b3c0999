namespace Vantorial.Engine;

/// <summary>Children side by side, from left to right.</summary>
public sealed class HorizontalGroup() : LineGroup(Axis.Horizontal);
