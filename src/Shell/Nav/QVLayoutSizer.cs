using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Sets the size for which a page is designed. The engine scales pages by their width.</summary>
public sealed class QVLayoutSizer : Component
{
    [Set] public Vector2 ReferenceResolution { get; set; } = new(Screen.CanvasWidth, Screen.CanvasHeight);
}
