using System.Numerics;

namespace Vantorial.Engine;

/// <summary>A component that can take its object, and everything below it, out of the finger's way.</summary>
public interface IRaycastFilter
{
    /// <param name="screenPoint">Pixels, Y up.</param>
    bool IsRaycastLocationValid(Vector2 screenPoint);
}
