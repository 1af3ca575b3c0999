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
            // Nobody gets out while a page still brings its screens.
            Assert.True(SpinWait.SpinUntil(() => { World.Run(); return World.Pointer.Enabled; }, TimeSpan.FromSeconds(20)));
            World.Type(Key.Escape);
            Assert.Equal(others, World.Scenes.Count);
            World.Run();
        }
        Assert.DoesNotContain(Lines, line => !line.StartsWith("Info"));
    }

    [Fact]
    public void A_present_that_is_claimed_slides_out_before_the_others_close_up_and_a_new_one_slides_in()
    {
        var scene = Open("Presents");
        var table = scene.Root.GetBelow<TableRect>()!;
        Assert.True(PlaceOf(table, 0) < -200);
        World.Run(60);
        Assert.Equal([0, 0, 0, 0, 0], Enumerable.Range(0, 5).Select(row => PlaceOf(table, row)));

        World.Tap(table.ItemAt(0, 1)!.GetBelow<DarkenButton>()!.Object);
        World.Run(30);
        Assert.True(PlaceOf(table, 1) > 20);
        Assert.Equal("Number 3", TextOf(table, 2));
        World.Run(40);
        Assert.Equal("Number 3", TextOf(table, 1));
        Assert.Null(table.ItemAt(0, 4));

        scene.Root.GetBelow<PresentsGallery>()!.Receive();
        World.Run(90);
        Assert.Equal([0, 0, 0, 0, 0], Enumerable.Range(0, 5).Select(row => PlaceOf(table, row)));
    }

    [Fact]
    public void What_is_written_in_the_chat_appears_at_its_end_and_is_answered()
    {
        var scene = Open("Chat");
        var table = scene.Root.GetBelow<TableRect>()!;
        World.Tap(scene.Root.GetBelow<InputField>()!.Object);
        for (var i = 0; i < 6; i++)
        {
            World.Type($"Look under the stage, number {i} <b>😀");
            World.Type(Key.Enter);
            World.Tap(scene.Root.GetBelow<InputField>()!.Object);
        }
        World.Run(60);
        Assert.Equal("Look under the stage, number 5 <b>😀", TextOf(table, 15));
        Assert.Equal(0, table.VerticalNormalizedPosition, 3);
        Assert.Null(table.ItemAt(0, 0));
    }

    private static float PlaceOf(TableRect table, int row) => table.ItemAt(0, row)!.Children[0].Rect.AnchoredPosition.X;

    private static string TextOf(TableRect table, int row) => table.ItemAt(0, row)!.Find("text")!.Need<Label>().Text;

    private Vantorial.Engine.Scene Open(string name)
    {
        World.Failed = (error, _) => throw error;
        var scene = World.Load(name);
        World.Run();
        return scene;
    }
}
