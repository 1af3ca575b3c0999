using System.Numerics;

namespace Vantorial.Engine;

/// <summary>One of many small pictures that are painted together: a spark, a leaf, a coin.</summary>
/// <param name="Place">Where its middle lies.</param>
/// <param name="Turn">Degrees, counter-clockwise.</param>
/// <param name="Width">In units; the height follows from the picture.</param>
/// <param name="Region">The part of the picture that it shows, from 0 to 1 with Y up; the whole if it is empty.</param>
public readonly record struct Sprite(Vector2 Place, float Turn, float Width, Color Color, Box Region = default);
