namespace Vantorial.Engine;

/// <summary>A colour for each corner of a rectangle.</summary>
public readonly record struct Gradient(Color TopLeft, Color TopRight, Color BottomLeft, Color BottomRight);
