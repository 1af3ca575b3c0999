using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests of the gallery's scenes.</summary>
public sealed class GalleryTests : TestWorld
{
    [Fact]
    public void Every_scene_opens_from_the_menu_and_the_back_key_closes_it()
    {
        var menu = Open("Gallery");
        var others = World.Scenes.Count;
        var buttons = menu.Root.GetAllBelow<Button>();
        var wayBack = menu.Root.Find("back")!;
        for (var i = 0; i < buttons.Count; i++)
        {
            var button = buttons[i];
            // These pages start the game, which needs a server.
            var page = button.Object.GetBelow<Label>(inactiveToo: true)?.Text;
            if (page is "Battle modes" or "Guild war states" or "Ostrim" or "Raid boss states" || page?.StartsWith("Template ") == true) continue;
            button.Object.GetAbove<ScrollView>()!.VerticalNormalizedPosition = 1 - i / (buttons.Count - 1f);
            World.Tap(button.Object);
            Assert.Equal(others + 1, World.Scenes.Count);
            Assert.False(button.Object.ActiveInTree);
            World.Run(30);
            // Input is blocked while a page is loading its screens.
            Until(() => World.Pointer.Enabled);
            // The back button must not cover anything that can be tapped either, once the page is loaded.
            wayBack.Active = false;
            Until(() => World.Pointer.Find(World.Pointer.PlaceOf(wayBack))?.GetAbove<IPointerClick>() is null, $"no button below the way back of page {i}");
            wayBack.Active = true;
            World.Type(Key.Escape);
            Assert.Equal(others, World.Scenes.Count);
            World.Run();
        }
        Assert.DoesNotContain(Lines, line => !line.StartsWith("Info"));
    }

    [Fact]
    public void Every_visible_button_reacts_to_taps_unless_it_is_disabled()
    {
        var scene = Open("Touch");
        foreach (var button in scene.Root.GetAllBelow<Button>())
        {
            World.Tap(button.Object);
            var sparks = button.Object.NeedBelow<ParticleSystem>();
            Assert.True(sparks.LiveCount > 0 != button.Disabled, button.Object.Path);
        }
    }

    [Fact]
    public void Lists_scroll_vertically_and_the_pager_around_them_horizontally()
    {
        var views = Open("Scrolling").Root.GetAllBelow<ScrollView>();
        var (strip, list) = (views[0], views[1]);
        var at = World.Pointer.PlaceOf(list.Object);

        World.Drag(at, at + new Vector2(5, 150));
        Assert.True(list.VerticalNormalizedPosition < 0.9f);
        Assert.Equal(0, strip.HorizontalNormalizedPosition);

        World.Drag(at, at - new Vector2(150, 5));
        Assert.True(strip.HorizontalNormalizedPosition > 0.1f);
    }

    [Fact]
    public void The_long_list_shows_its_number_of_objects_while_scrolling()
    {
        var scene = Open("Lists");
        var list = scene.Root.NeedBelow<ListGallery>();
        var at = World.Pointer.PlaceOf(list.Table.Object);
        var reported = new HashSet<string>();
        World.Press(at);
        for (var i = 0; i < 40; i++)
        {
            World.MoveTo(at + new Vector2(0, 9 * i));
            Assert.Equal($"1,000 rows, {list.Table.Content.Object.GetAllBelow<SampleRow>(inactiveToo: true).Count} objects", list.Objects!.Text);
            reported.Add(list.Objects.Text);
        }
        Assert.True(reported.Count > 1);
    }

    [Fact]
    public void The_content_of_every_panel_fits()
    {
        foreach (var group in Open("Layout").Root.GetAllBelow<LayoutGroup>())
            foreach (var child in group.Object.Children)
            {
                var (box, rect) = (group.Rect.Box.Grow(0.01f), child.Rect);
                var corner = new Vector2(rect.LocalPosition.X, rect.LocalPosition.Y) + rect.Box.Min;
                Assert.True(rect.Width > 0 && rect.Height > 0 && box.Contains(corner) && box.Contains(corner + rect.Size), child.Path);
            }
    }

    [Fact]
    public void Removed_rows_slide_out_before_the_list_closes_the_gap_and_new_ones_slide_in()
    {
        var scene = Open("AnimatedList");
        var table = scene.Root.NeedBelow<TableRect>();
        Assert.True(PlaceOf(table, 0) < -200);
        World.Run(60);
        Assert.Equal([0, 0, 0, 0, 0], Enumerable.Range(0, 5).Select(row => PlaceOf(table, row)));

        World.Tap(table.ItemAt(0, 1)!.NeedBelow<DarkenButton>().Object);
        World.Run(30);
        Assert.True(PlaceOf(table, 1) > 20);
        Assert.Equal("Number 3", TextOf(table, 2));
        World.Run(40);
        Assert.Equal("Number 3", TextOf(table, 1));
        Assert.Null(table.ItemAt(0, 4));

        scene.Root.NeedBelow<AnimatedListGallery>().Receive();
        World.Run(90);
        Assert.Equal([0, 0, 0, 0, 0], Enumerable.Range(0, 5).Select(row => PlaceOf(table, row)));
    }

    [Fact]
    public void Changes_to_a_hidden_list_are_visible_when_it_is_shown_again()
    {
        var scene = Open("AnimatedList");
        var table = scene.Root.NeedBelow<TableRect>();
        World.Run(60);
        World.Tap(table.ItemAt(0, 1)!.NeedBelow<DarkenButton>().Object);
        World.Run(10);
        scene.Root.Active = false;
        scene.Root.NeedBelow<AnimatedListGallery>(inactiveToo: true).Receive();
        World.Run(5);
        scene.Root.Active = true;
        World.Run(240);
        string[] rows = [.. Enumerable.Range(0, 5).Select(row => TextOf(table, row))];
        Assert.Equal(["Number 1", "Number 3", "Number 4", "Number 5", "Number 6"], rows.Order());
        Assert.Equal([0, 0, 0, 0, 0], Enumerable.Range(0, 5).Select(row => PlaceOf(table, row)));
    }

    [Fact]
    public void A_popover_closes_even_if_a_third_place_is_touched_meanwhile()
    {
        var page = Open("Popovers").Root.NeedBelow<PopoverPage>();
        // Touched before the popovers are loaded.
        page.Toggle("tower");
        Until(() => page.Object.GetBelow<TemplateMissionView>().IsAlive());
        World.Run(60);
        page.Toggle("mill");
        World.Run(2);
        page.Toggle("tent");
        World.Run(60);
        Assert.Equal("tent", Assert.Single(page.Object.GetAllBelow<TemplateMissionView>()).Object.Parent!.Name);
    }

    [Fact]
    public void Packed_items_move_to_the_other_list_unless_it_is_closed()
    {
        var scene = Open("ItemLists");
        var (shelf, packed) = (scene.Root.Find("relics")!, scene.Root.Find("packed")!);
        var (lid, tick) = (scene.Root.Find("lid")!, scene.Root.Find("list")!.Children[1].NeedBelow<TemplateAssetVisibilityFlag>(inactiveToo: true));
        Tap(shelf.Children[3]);
        Assert.Equal((6, 1, true, "1 of 3"), (shelf.Children.Count, packed.Children.Count, tick.Object.Active, lid.NeedBelow<Label>().Text));
        Assert.True(scene.Root.Find("head")!.Active);

        Tap(lid);
        Tap(packed.Children[0]);
        Assert.Single(packed.Children);
        Tap(lid);
        Tap(packed.Children[0]);
        Assert.Equal((7, 0, false, "0 of 3"), (shelf.Children.Count, packed.Children.Count, tick.Object.Active, lid.NeedBelow<Label>().Text));
        Assert.False(scene.Root.Find("head")!.Active);

        void Tap(SceneObject target)
        {
            World.Tap(target);
            World.Run(20);
        }
    }

    [Fact]
    public void A_chat_message_appears_at_the_end_and_gets_a_reply()
    {
        var scene = Open("Chat");
        var table = scene.Root.NeedBelow<TableRect>();
        World.Tap(scene.Root.NeedBelow<InputField>().Object);
        for (var i = 0; i < 6; i++)
        {
            World.Type($"Look under the stage, number {i} <b>😀");
            World.Type(Key.Enter);
            World.Tap(scene.Root.NeedBelow<InputField>().Object);
        }
        World.Run(60);
        Assert.Equal("Look under the stage, number 5 <b>😀", TextOf(table, 15));
        Assert.Equal(0, table.VerticalNormalizedPosition, 3);
        Assert.Null(table.ItemAt(0, 0));
    }

    [Fact]
    public void A_camera_shot_triggers_once_and_changes_the_lighting()
    {
        var scene = Open("Shots");
        var crane = scene.Root.Find("crane")!.Need<Animator>();
        World.Tap(scene.Root.NeedBelow<DarkenButton>().Object);
        World.Run(75);
        Assert.Equal("closeUp", crane.State()!.Name);
        Assert.True(scene.Root.GetBelow<FireAndForget>().IsAlive());
        World.Run(240);
        Assert.Equal("waiting", crane.State()!.Name);
        Assert.False(scene.Root.GetBelow<FireAndForget>().IsAlive());
    }

    [Fact]
    public void A_search_text_filters_the_figures()
    {
        var scene = Open("Search");
        World.Tap(scene.Root.NeedBelow<InputField>().Object);
        World.Type("whi");
        var shown = Assert.Single(scene.Root.Find("company")!.Children, hero => hero.Active);
        Assert.Equal("SIR PENNYWHISTLE", shown.NeedBelow<Label>().Text);
        World.Type(" x");
        Assert.Same(shown, Assert.Single(scene.Root.Find("company")!.Children, hero => hero.Active));
    }

    [Fact]
    public void A_reset_returns_all_objects_even_if_they_are_moving()
    {
        var scene = Open("MovingObjects");
        var (props, harp, drum) = (scene.Root.NeedBelow<MovingObjects>(), scene.Root.Find("harp")!.Transform, scene.Root.Find("drum")!.Transform);
        var start = (harp.Position, drum.Position);
        for (var round = 0; round < 2; round++)
        {
            World.Tap(harp.Object);
            World.Run(60);
            World.Tap(drum.Object);
            World.Run(10);
            Assert.NotEqual(start.Item1, harp.Position);
            Assert.NotEqual(start.Item2, drum.Position);
            props.Reset();
            World.Run(10);
            Assert.Equal(start, (harp.Position, drum.Position));
        }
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
