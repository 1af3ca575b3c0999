using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Says for what size a page is drawn. The engine scales pages by their width, whatever the window is.</summary>
public sealed class QVLayoutSizer : Component
{
    [Set] public Vector2 ReferenceResolution { get; set; } = new(Screen.CanvasWidth, Screen.CanvasHeight);
}
