namespace Vantorial.Engine;

/// <summary>Margins, in the order in which the game's settings name them.</summary>
public readonly record struct Insets(float Left, float Top, float Bottom, float Right);
