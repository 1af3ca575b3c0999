using Vantorial.Engine;

namespace QV;

/// <summary>A section header with a text and optional buttons on both sides. Screens fill it.</summary>
public sealed class TableRectSectionHeader : PoolableObject
{
    [Set] public required Label Text { get; set; }
    [Set] public SceneObject? TextRoot { get; set; }
    [Set] public DarkenButton[] LeftButtons { get; set; } = [];
    [Set] public DarkenButton[] RightButtons { get; set; } = [];
}
