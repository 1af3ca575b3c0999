namespace Vantorial.Engine;

/// <param name="Hidden">Off until code switches it on.</param>
/// <param name="Frenzied">The number of the part that replaces this one in a frenzy, or -1.</param>
/// <param name="Bounds">What it covers in the rest pose.</param>
/// <param name="Region">Where it lies on the figure's sheet, from 0 to 1.</param>
public sealed record FigurePart(string Name, int Bone, bool Hidden, int Frenzied, Box Bounds, Box Region);
