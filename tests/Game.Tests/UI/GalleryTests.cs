using Vantorial.Engine;

namespace QV.Tests.UI;

/// <summary>Plays the scenes that show the game's widgets to people.</summary>
public sealed class GalleryTests : PageTest
{
    [Fact]
    public void Every_scene_opens_from_the_menu_and_the_back_key_closes_it()
    {
        var menu = Open("Gallery");
        var others = World.Scenes.Count;
        var buttons = menu.Root.GetAllBelow<Button>();
        for (var i = 0; i < buttons.Count; i++)
        {
            var button = buttons[i];
            button.Object.GetAbove<ScrollView>()!.VerticalNormalizedPosition = 1 - i / (buttons.Count - 1f);
            World.Tap(button.Object);
            Assert.Equal(others + 1, World.Scenes.Count);
            Assert.False(button.Object.ActiveInTree);
            World.Run(30);
            World.Type(Key.Escape);
            Assert.Equal(others, World.Scenes.Count);
            World.Run();
        }
        Assert.DoesNotContain(Lines, line => !line.StartsWith("Info"));
    }

    private Vantorial.Engine.Scene Open(string name)
    {
        World.Failed = (error, _) => throw error;
        var scene = World.Load(name);
        World.Run();
        return scene;
    }
}
