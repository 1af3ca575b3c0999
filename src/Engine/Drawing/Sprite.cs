using System.Numerics;

namespace Vantorial.Engine;

/// <summary>One of many small pictures that are drawn together, such as particles.</summary>
/// <param name="Place">The centre.</param>
/// <param name="Turn">The rotation in degrees, counter-clockwise.</param>
/// <param name="Width">In units. The height results from the picture's aspect ratio.</param>
/// <param name="Region">The visible part of the picture, from 0 to 1, Y up. Empty for the whole picture.</param>
public readonly record struct Sprite(Vector2 Place, float Turn, float Width, Color Color, Box Region = default);
