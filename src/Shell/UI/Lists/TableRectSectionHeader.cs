using Vantorial.Engine;

namespace QV;

/// <summary>The head of a section: a text, perhaps with buttons on both sides. Screens fill it.</summary>
public sealed class TableRectSectionHeader : PoolableObject
{
    [Set] public required Label Text { get; set; }
    [Set] public SceneObject? TextRoot { get; set; }
    [Set] public DarkenButton[] LeftButtons { get; set; } = [];
    [Set] public DarkenButton[] RightButtons { get; set; } = [];
}
