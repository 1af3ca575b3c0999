namespace Vantorial.Engine;

/// <summary>The top of a tree that is laid out and painted like a page: 320 units wide, in the order of the tree.</summary>
public class Canvas : Component
{
    protected override void OnCreated() => World.Layout.AddPage(Rect);
}
