namespace Vantorial.Engine;

/// <summary>Margins, in the order used by the game's settings.</summary>
public readonly record struct Insets(float Left, float Top, float Bottom, float Right);
