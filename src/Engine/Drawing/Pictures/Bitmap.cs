using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>A picture as pixels.</summary>
/// <param name="Scale">Pixels for a unit.</param>
public readonly record struct Bitmap(SKImage Image, float Scale);
