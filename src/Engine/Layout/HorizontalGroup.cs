namespace Vantorial.Engine;

/// <summary>Arranges its children from left to right.</summary>
public sealed class HorizontalGroup() : LineGroup(Axis.Horizontal);
