using System.Numerics;

namespace Vantorial.Engine;

/// <summary>A component that can exclude its object and all descendants from hit testing.</summary>
public interface IRaycastFilter
{
    /// <param name="screenPoint">In pixels, Y up.</param>
    bool IsRaycastLocationValid(Vector2 screenPoint);
}
