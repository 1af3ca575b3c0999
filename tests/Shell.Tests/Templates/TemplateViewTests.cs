using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.Templates;

public sealed class TemplateViewTests : TemplateTest
{
    [Theory]
    [InlineData("plain {price}", "plain {price}")]
    [InlineData("{price", "{price")]
    [InlineData("", "")]
    [InlineData("{price}", "30 gems")]
    [InlineData("{offer.price-now}", "12")]
    [InlineData("{{price}}", "TEMPLATE_ERROR:{price}")]
    [InlineData("{nobody}", "TEMPLATE_ERROR:nobody")]
    public void Only_a_text_that_is_completely_in_braces_is_a_symbol(string text, string shown)
    {
        Words("sale", "price=30 gems; offer.price-now=12");
        Setup("sale");
        Assert.Equal((shown, shown), (View.GetReplacement(text, isString: false), View.GetReplacement(text, isString: true)));
    }

    [Fact]
    public void A_later_template_replaces_the_text_but_keeps_its_arguments()
    {
        Data.Currencies["gem"] = new() { CurrencyId = "gem", Display = LocalizedString.Create("GEM", "Gems"), DisplayOrder = 4 };
        Words("first", "text={0}, {1} and {2}");
        Words("second", "text=Only {0}!");
        Data.Templates["first"][0].FormatStringValues =
            [["Currencies", "gem", "Display"], ["Currencies", "pearl", "Display"], ["Currencies", "gem", "DisplayOrder"]];
        Setup("first");
        Assert.Equal("Gems, pearl and 4", View.Text("{text}"));
        Setup("first", "missing", "second");
        Assert.Equal("Only Gems!", View.Text("{text}"));
        Assert.Equal(["Warning: Template did not exist:missing"], Lines.Where(line => line.StartsWith("Warning", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("b10a8db164e0754105b7a99be72e3fe5")]
    [InlineData("Templates.sale.text")]
    public void Texts_are_translated_by_content_or_key_and_ids_are_not(string key)
    {
        LocalizationManager.Instance.Data = new("German", new() { [key] = LocalizedString.Create(key, "Hallo Welt") });
        Words("sale", "text=Hello World");
        Setup("sale");
        Assert.Equal(("Hallo Welt", "Hello World"), (View.Text("{text}"), View.Value("{text}")));
    }

    [Fact]
    public void A_translation_by_key_wins_over_one_by_content()
    {
        const string content = "b10a8db164e0754105b7a99be72e3fe5", key = "Templates.sale.text";
        LocalizationManager.Instance.Data = new("German", new()
        {
            [content] = LocalizedString.Create(content, "Hallo Welt"), [key] = LocalizedString.Create(key, "Moin"),
        });
        Words("sale", "text=Hello World");
        Setup("sale");
        Assert.Equal("Moin", View.Text("{text}"));
    }

    [Fact]
    public void A_failing_element_is_logged_with_its_template_object_and_id_and_skipped()
    {
        Words("sale", "picture=pearl; rarity=many; text=Still here");
        Part(new Image(), "picture").Object.Add(new TemplateAssetImage { ImageAssetId = "{picture}" });
        Part(new Image(), "frame").Object.Add(new TemplateAssetSmallFrame { Rarity = "{rarity}" });
        Part(new TemplateAssetGateVisibility { Gates = "backdoor" }, "door");
        var label = Part(new Label { Text = "{text}, {and}" });
        label.Object.Add<TemplateAssetText>();
        Setup("sale");

        Assert.Equal("Still here, TEMPLATE_ERROR:and", label.Text);
        // Objects whose condition can't be evaluated stay hidden.
        Assert.False(View.Object.Find("door")!.Active);
        Assert.Collection(Errors,
            line => Tells(line, "sale", "offer/picture", "\"pearl\""),
            line => Tells(line, "sale", "offer/frame", "'many'"),
            line => Tells(line, "sale", "offer/door", "gate \"backdoor\" not found in config"),
            line => Tells(line, "sale", "offer", "Could not find replacement for and"));
    }

    private static void Tells(string line, params string[] words) => Assert.All(words, word => Assert.Contains(word, line));

    [Fact]
    public void Proxies_of_an_object_that_contains_them_are_errors()
    {
        var part = Part(new TemplateAssetElementProxy { Proxy = View.Object }).Object;
        part.Add(new AssetLoadedElementProxy { Proxy = View.Object });
        part.Add(new TemplateAssetElementRecyclerProxy { Proxy = View.Object });
        part.Add(new TemplateAssetElementRefreshProxy { Proxy = View.Object });
        Setup();
        Frames(2);
        Assert.All(part.Components.OfType<IElementProxy>(), proxy =>
        {
            Assert.Single(proxy.FindMistakes());
            Assert.Contains(Errors, line => line.Contains($"{proxy.GetType().Name} on \"page/offer/part\""));
        });
    }

    [Fact]
    public void Proxies_that_lead_to_each_other_are_errors()
    {
        var (one, other) = (Part(new TemplateAssetElementProxy(), "one"), Part(new TemplateAssetElementProxy(), "other"));
        (one.Proxy, other.Proxy) = (other.Object, one.Object);
        Setup();
        Assert.Equal(2, Errors.Count(static line => line.Contains("leads back")));
        View.Object.Destroy();
        Frames(2);
    }

    [Fact]
    public void An_element_behind_a_proxy_follows_an_event_that_was_changed()
    {
        void EndIn(int seconds)
        {
            var (start, end) = (DateTimeUTC.Epoc, DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(seconds)));
            Data.Events["sale"] = new("sale", start, start, end, end, 0, "");
            Setup();
            Frames(3 * 64);
        }

        var moved = Place("moved", 0, 0, 100, 20);
        var sale = Place("sale", 0, 0, 100, 20, moved).Add(new TemplateAssetEventVisibility { EventIds = "sale" });
        Part(new TemplateAssetElementProxy { Proxy = moved }).Object.Add(new TemplateAssetElementRefreshProxy { Proxy = moved });
        EndIn(3600);
        Assert.True(sale.Object.Active);
        EndIn(2);
        Assert.False(sale.Object.Active);
    }

    [Fact]
    public void A_views_model_symbols_cannot_be_overridden_by_templates()
    {
        var view = Place("bar", 0, 0, 100, 20).Add<TemplateAssetBleedBarWrapper>();
        Words("thief", "fill.max=1; colour=red");
        view.Setup(new(CurrentFill: 0.9f, MaxFill: 0.7f), null, ["thief"]);
        Assert.Equal(("0.7", "0.7", "red"), (view.Value("{fill.current}"), view.Value("{fill.max}"), view.Value("{colour}")));
        Assert.Contains("thief", Assert.Single(Errors));
        view.Setup(null, null, []);
        Assert.Equal(("0", "1"), (view.Value("{fill.current}"), view.Value("{fill.max}")));
    }

    [Fact]
    public void Elements_are_refreshed_at_their_requested_time()
    {
        var (soon, later) = (Part(new Ticking(seconds: 2)), Part(new Ticking(seconds: 5)));
        Setup();
        Frames(60);
        Assert.Equal((1, 1), (soon.Count, later.Count));
        Frames(3 * 64);
        Assert.Equal((2, 1), (soon.Count, later.Count));

        // The view is hidden during the change and updates as soon as it is shown.
        View.Object.Active = false;
        Frames(10 * 64);
        Assert.Equal((2, 1), (soon.Count, later.Count));
        View.Object.Active = true;
        Assert.Equal((3, 2), (soon.Count, later.Count));
    }

    [Fact]
    public void Elements_that_fell_due_while_the_machine_slept_are_refreshed_at_once()
    {
        var hourly = Part(new Ticking(seconds: 3600));
        Setup();
        Frames(1, 3600);
        Frames(2 * 64);
        Assert.Equal(2, hourly.Count);
    }

    private sealed class Ticking(int seconds) : Component, ITemplateAssetElementRefresh
    {
        public int Count { get; private set; }
        public DateTime NextRefreshTime { get; private set; }

        public void Refresh()
        {
            Count++;
            NextRefreshTime = ServerTimeManager.Instance.GetUTC().AddSeconds(seconds);
        }
    }
}
