using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.UI;

/// <summary>A page of 320 x 692 units in a world that the test advances.</summary>
public abstract class PageTest : TestWorld
{
    protected SceneObject Page { get; }

    protected PageTest()
    {
        Page = new SceneObject("page", World.AddScene("Test").Root, layout: true);
        Page.Add<Canvas>();
    }

    /// <summary>Adds a rectangle at a position relative to its parent's upper left corner.</summary>
    protected SceneObject Place(string name, float x, float y, float width, float height, SceneObject? parent = null)
    {
        var created = new SceneObject(name, parent ?? Page);
        created.Rect.SetInsetAndSize(x, y, width, height);
        return created;
    }

    protected DarkenButton Button(string name = "Play", float x = 10, float y = 10)
    {
        var created = Place(name, x, y, 100, 40);
        created.Add<Image>();
        created.Add<InteractiveItem>();
        return created.Add<DarkenButton>();
    }

    protected Vector2 MiddleOf(Component component) => World.Pointer.PlaceOf(component.Object);
}
