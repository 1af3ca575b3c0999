using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.Templates;

public sealed class TemplateListTests : TemplateTest
{
    private readonly TableRect _table;

    public TemplateListTests()
    {
        foreach (var name in new[] { "act", "letter" }) Asset(name, $"templates/samples/{name}");
        _table = Place("list", 0, 0, 300, 200, View.Object).Add(new TableRect { Content = Place("rows", 0, 0, 300, 0, View.Object).Rect });
        _table.Content.Object.SetParent(_table.Object);
    }

    private void Row(string id, string asset = "act", string text = "", Gate2? gate = null)
    {
        Words(id, $"title={id}; text={text}; music=always");
        Data.Gates2 = new() { ["always"] = new() { NoOp = new() } };
        Prefab(id, asset, id);
        Data.TemplatePrefabs[id].Gate2 = gate;
    }

    /// <summary>Fills the table with the given rows.</summary>
    private void Fill(TemplateAssetTableRect list, params string[] rows)
    {
        Load([.. rows.Select(id => (TemplateSymbolType.TemplatePrefab, id))]);
        list.ItemsPrefabList = $"<{string.Join(',', rows)}>";
        _table.Object.Add(list);
        Setup();
        Frames();
    }

    private string Shown => string.Join(' ', _table.Content.Object.GetAllBelow<TemplateAssetView>()
        .Where(view => !view.IsPooled && view.Object.ActiveInTree).OrderByDescending(view => view.Rect.LocalPosition.Y)
        .Select(view => view.GetReplacement("{title}", isString: true)));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Rows_of_several_kinds_keep_their_order_and_locked_ones_are_omitted(bool measured)
    {
        Row("one");
        Row("two", "letter");
        Row("three", gate: new() { Rank = new() { Unlock = 5 } });
        Row("four");
        Fill(new() { SupportDynamicItemSizes = measured }, "one", "two", "three", "pearl", "four");
        Assert.Equal("one two four", Shown);

        ProfileManager.Instance.ApplyUpdate(new() { Stats = new(5, 0, 0, 0, 0, 0, 0, 0) });
        View.OnProfileRefresh();
        Assert.Equal("one two three four", Shown);
        Assert.All(Errors, line => Assert.Contains("\"pearl\"", line));
    }

    [Fact]
    public void The_height_of_a_row_fits_its_text()
    {
        Row("short", "letter", "Lost.");
        Row("long", "letter", string.Join(' ', Enumerable.Repeat("One glove, left.", 12)));
        Fill(new() { SupportDynamicItemSizes = true }, "short", "long");
        Assert.True(_table.ItemAt(0, 1)!.Rect.Height > _table.ItemAt(0, 0)!.Rect.Height + 30);
        Assert.Equal(288, _table.ItemAt(0, 1)!.Rect.Width);
    }

    [Fact]
    public void Refilling_a_list_keeps_the_scroll_position()
    {
        var rows = Enumerable.Range(0, 60).Select(number => $"row{number}").ToArray();
        foreach (var row in rows) Row(row, gate: row == "row7" ? new() { Rank = new() { Unlock = 5 } } : null);
        Fill(new() { SupportDynamicItemSizes = true }, rows);
        // Measuring this many rows takes some frames.
        Frames(4);
        _table.VerticalNormalizedPosition = 0.5f;
        Frames();
        var place = _table.ItemAt(0, 30)!.Transform.Position;
        // Adds a row far above.
        ProfileManager.Instance.ApplyUpdate(new() { Stats = new(5, 0, 0, 0, 0, 0, 0, 0) });
        View.OnProfileRefresh();
        Frames(4);
        Assert.Equal(place, _table.ItemAt(0, 31)!.Transform.Position);
    }

    [Fact]
    public void Rows_appear_and_disappear_with_their_events()
    {
        Row("always");
        Row("soon", gate: new() { Event = new(["soon"], EventPhases.Main) });
        Row("late", gate: new() { Event = new(["late"], EventPhases.Main) });
        Fill(new(), "always", "soon", "late");
        Assert.Equal("always", Shown);

        var now = ServerTimeManager.Instance.GetUTC();
        DateTimeUTC At(int seconds) => DateTimeUTC.FromDateTime(now.AddSeconds(seconds));
        Data.Events["soon"] = new("soon", At(3), At(3), At(6), At(6), 0, "");
        Data.Events["late"] = new("late", At(0), At(0), At(60), At(60), 0, "");
        View.OnProfileRefresh();
        Assert.Equal("always late", Shown);
        Frames(4 * 64);
        Assert.Equal("always soon late", Shown);
        Frames(3 * 64);
        Assert.Equal("always late", Shown);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_list_that_was_set_up_while_it_was_hidden_follows_its_events(bool isWholeViewHidden)
    {
        Row("always");
        Row("soon", gate: new() { Event = new(["soon"], EventPhases.Main) });
        var hidden = isWholeViewHidden ? View.Object : _table.Object;
        hidden.Active = false;
        Fill(new(), "always", "soon");
        DateTimeUTC At(int seconds) => DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(seconds));
        Data.Events["soon"] = new("soon", At(3), At(3), At(60), At(60), 0, "");
        Setup();
        hidden.Active = true;
        Frames();
        Assert.Equal("always", Shown);
        Frames(4 * 64);
        Assert.Equal("always soon", Shown);
    }

    [Fact]
    public void Headers_share_a_line_if_they_fit()
    {
        foreach (var icon in new[] { "gem", "gold", "ticket" })
        {
            Words(icon, $"title={icon}; name={icon}; amount=1; price=2; picture=icons/{icon}");
            Prefab(icon, "parcel", icon);
        }
        Load((TemplateSymbolType.TemplatePrefab, "gem"), (TemplateSymbolType.TemplatePrefab, "gold"), (TemplateSymbolType.TemplatePrefab, "ticket"),
            (TemplateSymbolType.Sprite, "icons/gem"), (TemplateSymbolType.Sprite, "icons/gold"), (TemplateSymbolType.Sprite, "icons/ticket"));
        _table.Rect.SetSize(Axis.Horizontal, 560);
        _table.ItemSpacing = _table.LineSpacing = 10;
        _table.Object.Add(new TemplateAssetTableRect { HeaderPrefabList = "<gem,gold,ticket>" });
        Setup();
        Frames();
        Assert.Equal(["gem 0 0", "gold 278 0", "ticket 0 56"], _table.HeaderAt(0)!.Children.Select(child =>
            $"{child.Need<TemplateAssetView>().Value("{title}")} {child.Rect.GetInsetFromParentEdge(Edge.Left)} "
                + $"{child.Rect.GetInsetFromParentEdge(Edge.Top)}"));
        Assert.Equal(102, _table.HeaderAt(0)!.Rect.Height);
    }

    [Fact]
    public void A_list_is_scrolled_to_the_first_completed_task()
    {
        var rows = Enumerable.Range(0, 20).Select(number => $"row{number}").ToArray();
        foreach (var row in rows) Row(row);
        ProfileManager.Instance.ApplyUpdate(new()
        {
            Quests = new() { ["lamp"] = new("lamp", Profile.QuestStatus.Active, 0), ["moth"] = new("moth", Profile.QuestStatus.Completed, 0) },
        });
        _table.Object.Add(new TemplateAssetQuestListScroller { QuestList = "<lamp,moth>", SubviewsList = "<row3,row12>", Mode = QuestGateMode.Completed });
        Fill(new(), rows);
        Assert.Contains("row12", Shown);
        Assert.DoesNotContain("row3 ", Shown);
    }

    // --- Faders

    [Fact]
    public void A_carousel_has_a_page_per_visible_template_and_turns_automatically()
    {
        Row("one");
        Row("two", gate: new() { Disabled = new() });
        Row("three");
        Row("four");
        Load((TemplateSymbolType.TemplatePrefab, "one"), (TemplateSymbolType.TemplatePrefab, "three"), (TemplateSymbolType.TemplatePrefab, "four"));
        var pages = Place("carousel", 0, 0, 200, 100, View.Object);
        pages.Add(new ScrollView { Content = Place("pages", 0, 0, 0, 100, pages).Rect });
        var carousel = pages.Add(new CarouselView());
        pages.Add(new TemplateCarousel { TemplatePrefabList = "<one,two,three,four>", AutoScrollSeconds = "2" });
        Setup();
        Setup();
        Frames();
        Assert.Equal((3, 0), (carousel.ActualItems, carousel.ActualIndexFromPage));
        Frames(3 * 64);
        Assert.Equal(1, carousel.ActualIndexFromPage);
        Assert.Equal("three", carousel.ScrollContents.Object.Children[carousel.Page].Need<TemplateAssetView>().Value("{title}"));
    }

    [Fact]
    public void A_carousel_without_an_interval_does_not_turn()
    {
        Row("one");
        Row("two");
        Load((TemplateSymbolType.TemplatePrefab, "one"), (TemplateSymbolType.TemplatePrefab, "two"));
        var pages = Place("carousel", 0, 0, 200, 100, View.Object);
        pages.Add(new ScrollView { Content = Place("pages", 0, 0, 0, 100, pages).Rect });
        var carousel = pages.Add(new CarouselView());
        pages.Add(new TemplateCarousel { TemplatePrefabList = "<one,two>", AutoScrollSeconds = "{nobody}" });
        Setup();
        Frames(10 * 64);
        Assert.Equal(0, carousel.ActualIndexFromPage);
    }

    [Fact]
    public void Pictures_fade_in_a_loop_with_the_current_one_on_top()
    {
        var frame = Place("frame", 0, 0, 100, 100, View.Object);
        SceneObject[] pictures = [.. new[] { "a", "b", "c" }.Select(name => Place(name, 0, 0, 50, 50, frame))];
        frame.Add(new TemplateAssetFader { GameObjects = pictures });
        string Opacities() => string.Join(' ', pictures.Select(picture => $"{picture.Need<Group>().Opacity:0.0}"));
        Setup();
        Frames(2 * 64);
        Assert.Equal("1.0 0.0 0.0", Opacities());
        Assert.True(pictures[0].SiblingIndex > pictures[1].SiblingIndex);
        Frames(64 + 32);
        Assert.Equal("0.5 0.5 0.0", Opacities());
        // If it is set up during a fade, the next object is shown for its full time.
        Setup();
        Frames(2 * 64);
        Assert.Equal("0.0 1.0 0.0", Opacities());
        Frames(3 * 64);
        Assert.Equal("0.0 0.0 1.0", Opacities());
    }

    [Fact]
    public void Inactive_groups_are_skipped()
    {
        var frame = Place("frame", 0, 0, 100, 100, View.Object);
        Group[] groups = [.. new[] { "a", "b", "c" }.Select(name => Place(name, 0, 0, 50, 50, frame).Add<Group>())];
        groups[1].Object.Active = false;
        frame.Add(new TemplateAssetFadeCanvasGroups { CanvasGroups = groups });
        Setup();
        // The first object is replaced immediately.
        Frames(20);
        Assert.Equal([0, 0, 1], groups.Select(group => group.Opacity));
        Frames(4 * 64 + 20);
        Assert.Equal([1, 0, 0], groups.Select(group => group.Opacity));
    }

    // --- Missions

    [Fact]
    public void A_popover_shows_its_mission_and_passes_on_its_side()
    {
        Asset("popover", "templates/samples/letter");
        Words("words", "title=Cinder Alley; text=");
        var mission = new Mission { MissionId = "alley", PopoverAssetId = "popover", PopoverTemplateIds = ["words"] };
        Load((TemplateSymbolType.Prefab, "popover"));
        var container = Place("container", 0, 0, 10, 10).Add<TemplateMissionView>();
        container.Object.Add<TemplateMissionSubview>();
        container.Setup(mission, Loader, []);
        container.Setup(mission, Loader, []);
        Frames();
        Assert.Equal("Cinder Alley", Assert.Single(container.Object.Children).Need<TemplateAssetView>().Value("{title}"));
        Assert.Equal(288, World.Layout.GetPreferredSize(container.Rect, Axis.Horizontal));
        Assert.Equal(("alley", "", ""), (container.Value("{mission.id}"), container.Value("{world.id}"), container.Value("{world.scenelocation}")));
        container.Setup(null, Loader, []);
        Assert.Equal("", container.Value("{mission.id}"));
    }
}
