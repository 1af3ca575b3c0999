using Vantorial.Engine;

namespace QV.Tests;

public sealed class StackActionTests : TestWorld
{
    [Fact]
    public void Sections_keep_the_order_of_added_objects()
    {
        var section = new SceneObject("scrollview", World.AddScene("Home").Root, layout: true).Add<SceneSectionAnchor>();
        Assert.Equal("scrollview", section.SectionName);
        var (one, two, three) = (Make("one"), Make("two"), Make("three"));
        var first = Make("first");
        section.AddChild(one.Transform, worldPositionStays: false, after: true);
        section.AddChild(two.Transform, worldPositionStays: false, after: true);
        section.AddChild(first.Transform, worldPositionStays: false, after: false);
        Assert.Equal("scrollview-IndexChild first one two", Order());

        // The last added object was destroyed, so the section starts again after its first object.
        two.Destroy();
        section.AddChild(three.Transform, worldPositionStays: false, after: true);
        Frames();
        Assert.Equal("scrollview-IndexChild three first one", Order());

        SceneObject Make(string name) => new(name, section.Object.Parent);
        string Order() => string.Join(' ', section.Object.Children.Select(child => child.Name));
    }
}
