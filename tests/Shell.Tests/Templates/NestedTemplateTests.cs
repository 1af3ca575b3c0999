using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.Templates;

public sealed class NestedTemplateTests : TemplateTest
{
    public NestedTemplateTests()
    {
        foreach (var id in new[] { "gem", "gold", "ticket" })
        {
            Words(id, $"name={id}; amount=3; price=5; picture=icons/{id}");
            Prefab(id, "parcel", id);
            Data.TemplatePrefabs[id].TemplatePrefetch = [new(TemplateSymbolType.Sprite, $"icons/{id}")];
        }
    }

    private static string Show(SceneObject at) => string.Join(", ", at.GetAllBelow<Label>().Where((_, i) => i % 2 == 0).Select(label => label.Text));

    [Fact]
    public void Repeated_set_ups_do_not_duplicate_the_templates_of_a_list()
    {
        Load((TemplateSymbolType.TemplatePrefab, "gem"), (TemplateSymbolType.TemplatePrefab, "ticket"));
        Data.TemplatePrefabs["gold"].Gate2 = new() { Disabled = new() };
        var list = Part(new TemplateAssetSubviewList { TemplatePrefabList = "<gem, gold,pearl, ticket>" });
        Setup();
        Setup();
        World.Run();
        Assert.Equal("3 gem, 3 ticket", Show(list.Object));
        Assert.Equal(2, list.Object.Children.Count);
        Assert.All(Errors, line => Assert.Contains("\"pearl\"", line));
    }

    [Fact]
    public void A_gated_list_appears_with_the_next_set_up_after_its_gate_opens()
    {
        Load((TemplateSymbolType.TemplatePrefab, "gem"));
        Data.Gates2 = new() { ["rank"] = new() { Rank = new() { Show = 5 } } };
        var list = Part(new TemplateAssetGatedSubviewList { TemplatePrefabList = "<gem>", TemplateGate = "rank" });
        Setup();
        Assert.Empty(list.Subviews);
        ProfileManager.Instance.ApplyUpdate(new() { Stats = new(4, 0, 0, 0, 0, 0, 0, 0) });
        View.OnProfileRefresh();
        Assert.Single(list.Subviews);
    }

    [Fact]
    public void A_container_takes_the_size_of_the_template_in_it()
    {
        Load((TemplateSymbolType.TemplatePrefab, "gem"));
        Words("day", "best=gem");
        Words("holiday", "best=");
        var subview = Part(new TemplateAssetSubview { TemplatePrefabId = "{best}" });
        var container = subview.Object.Parent!;
        container.Add(new VerticalGroup());
        container.Add(new ContentFitter { Width = ContentFit.Preferred, Height = ContentFit.Preferred });
        (float, float) Size()
        {
            World.Run();
            return (container.Rect.Width, container.Rect.Height);
        }

        Setup("day");
        Assert.Equal((268, 46), Size());
        subview.Object.Add(new LayoutElement { PreferredHeight = 80 });
        Assert.Equal((268, 80), Size());
        Setup("holiday");
        Assert.Equal((0, 80), Size());
    }

    [Fact]
    public void A_template_that_contains_itself_stops_at_the_nesting_limit()
    {
        Words("mirror", "parcels=mirror; best=mirror; first=1; second=1");
        Prefab("mirror", "parcels", "mirror");
        Data.TemplatePrefabs["mirror"].TemplatePrefetch = [new(TemplateSymbolType.TemplatePrefab, "mirror")];
        Load((TemplateSymbolType.TemplatePrefab, "mirror"));
        Assert.Contains("itself", Assert.Single(Errors));
        Words("mirror", "parcels=; best=mirror; first=1; second=1");
        Part(new TemplateAssetSubview { TemplatePrefabId = "mirror" });
        Setup();
        Assert.Contains("\"mirror\" contains itself", Errors[^1]);
    }

    [Fact]
    public void Preloads_happen_once_and_invalid_entries_are_skipped()
    {
        Load((TemplateSymbolType.String, "text"), (TemplateSymbolType.Sprite, "pearl"), (TemplateSymbolType.StoreFront, "closed"),
            (TemplateSymbolType.TemplatePrefab, "gem"), (TemplateSymbolType.Sprite, "icons/gem"));
        Assert.Collection(Errors,
            line => Assert.Contains("Unsupported TemplateSymbol type in Prefetch: String", line),
            line => Assert.Contains("\"pearl\"", line),
            line => Assert.Contains("\"closed\"", line));
        Part(new TemplateAssetSubview { TemplatePrefabId = "gem" });
        Setup();
        Assert.Equal(3, Errors.Length);
    }

    [Theory]
    [InlineData("<a, b,,c >", "a|b|c")]
    [InlineData("<<a<b>>", "a<b")]
    [InlineData("<>", "")]
    [InlineData("", "")]
    public void Lists_are_parsed_without_brackets_spaces_and_empty_items(string text, string items) =>
        Assert.Equal(items, string.Join('|', TemplateUtilities.StringToStringList(text)));
}
