using System.Numerics;

namespace Vantorial.Engine;

/// <param name="Parent">Its number, or -1.</param>
/// <param name="Joint">Where it turns, in the rest pose.</param>
public sealed record FigureBone(string Name, int Parent, Vector2 Joint);
