namespace Vantorial.Engine;

/// <param name="Hidden">Whether the part is invisible until code shows it.</param>
/// <param name="Frenzied">The index of the part that replaces this one in frenzy mode, or -1.</param>
/// <param name="Bounds">The bounds in the rest pose.</param>
/// <param name="Region">The area in the texture atlas, from 0 to 1.</param>
public sealed record FigurePart(string Name, int Bone, bool Hidden, int Frenzied, Box Bounds, Box Region);
