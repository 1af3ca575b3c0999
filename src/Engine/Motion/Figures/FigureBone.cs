using System.Numerics;

namespace Vantorial.Engine;

/// <param name="Parent">The index of the parent bone, or -1.</param>
/// <param name="Joint">The pivot in the rest pose.</param>
public sealed record FigureBone(string Name, int Parent, Vector2 Joint);
