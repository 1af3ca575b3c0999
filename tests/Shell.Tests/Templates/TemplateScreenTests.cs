using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.Templates;

/// <summary>Tests of templates in screens and modals of a running game.</summary>
public sealed class TemplateScreenTests : TemplateTest
{
    private static ModalManager Modals => ModalManager.Instance;
    private static SceneObject Screen => SceneManager.Instance.SceneController!.SceneObject;

    private readonly Browser _browser = new();

    public TemplateScreenTests()
    {
        World.Provide<Device>(_browser);
        Words("gem", "name=Gems; amount=3; price=5; picture=icons/gem");
        Prefab("gem", "parcel", "gem");
        Data.TemplatePrefabs["gem"].TemplatePrefetch = [new(TemplateSymbolType.Sprite, "icons/gem")];
        // Skips the questions before the first screen.
        StartupManager.Instance.LegalizedSetup();
        SceneManager.Instance.PushScene(new SamplePlaceModel(Scene.Leaderboard));
        Settle();
    }

    private void Settle() => Driver.Settle();

    private DarkenButton Button(TemplateAssetElement element)
    {
        var button = Part(new DarkenButton());
        button.Object.Add(element);
        Setup();
        return button;
    }

    [Fact]
    public void A_button_of_a_template_opens_another_one_above_the_screen()
    {
        Button(new TemplateAssetSceneLocation { SceneLocation = "TemplateAssetModal/gem" }).SimulateClick(trackAnalytics: false);
        Settle();
        var modal = Assert.IsType<TemplateAssetModalController>(Modals.ModalController);
        Assert.Equal(["3 Gems", "5 gems"], modal.Object.GetAllBelow<Label>().Select(label => label.Text));

        // A refresh replaces the content instead of adding to it.
        Words("gem", "name=Pearls; amount=2; price=8; picture=icons/gem");
        Modals.RefreshCurrentModal(null, force: true);
        Until(() => modal.Object.GetAllBelow<Label>().Select(label => label.Text).SequenceEqual(["2 Pearls", "8 gems"]));
        World.Type(Key.Escape);
        Settle();
        Assert.Null(Modals.ModalController);

        Button(new TemplateAssetSceneLocation { SceneLocation = "TemplateAssetModal/pearl" }).SimulateClick(trackAnalytics: false);
        Settle();
        Assert.Null(Modals.ModalController);
        Assert.DoesNotContain(Errors, line => line.Contains("is left out of"));
    }

    [Fact]
    public void A_modal_uses_its_opening_and_closing_animations()
    {
        var calls = new List<string>();
        var model = TemplateAssetModalModel.ModelForAsset(Data.Assets["parcel"], ["zeta", "gem", "alpha"], Data.TemplatePrefabs["gem"].TemplatePrefetch);
        Assert.Equal("PrefabID:, AssetID:parcel, TemplateIDs:alpha,gem,zeta", model.NavigationId);
        model.AppearAnimation = TemplateAssetModalModel.Animation.Alpha | TemplateAssetModalModel.Animation.Slide;
        model.DisappearAnimation = TemplateAssetModalModel.Animation.Scale;
        (model.AppearedCallback, model.DisappearedCallback) = (() => calls.Add("there"), () => calls.Add("gone"));
        Modals.PushModal(model);
        Until(() => Modals.ModalController is TemplateAssetModalController { Object: { } it } && it.GetAbove<Canvas>()!.Enabled);
        var panel = ((TemplateAssetModalController)Modals.ModalController!).Panel;
        Frames(4);
        Assert.InRange(panel.Get<Group>()!.Opacity, 0.05f, 0.95f);
        Assert.InRange(panel.AnchoredPosition.Y, -panel.Height, -1);
        Settle();
        Assert.Equal((1, 0), (panel.Get<Group>()!.Opacity, panel.AnchoredPosition.Y));
        Modals.PopModal();
        Frames(10);
        Assert.InRange(panel.LocalScale.X, 0.05f, 0.95f);
        Settle();
        Assert.Equal(["there", "gone"], calls);
    }

    [Fact]
    public void The_sample_of_the_modal_is_a_template_that_the_player_may_see()
    {
        foreach (var id in new[] { "pearl", "coin", "ticket" })
        {
            Prefab(id, "parcel", "gem");
            Data.TemplatePrefabs[id].Gate2 = new() { Disabled = new() };
        }
        Modals.PushModal(TemplateAssetModalModel.ModelForTemplatePrefabId("gem")!);
        Settle();
        for (var i = 0; i < 10; i++)
            Assert.StartsWith("PrefabID:gem,", ((TemplateAssetModalController)Modals.ModalController!).DebugSceneModel()?.NavigationId);
    }

    [Theory]
    [InlineData("templates/samples/notice", false)]
    [InlineData("templates/samples/nothing", true)]
    public void A_modal_with_an_invalid_template_can_still_be_closed(string path, bool isMissing)
    {
        Asset("odd", path);
        Modals.PushModal(TemplateAssetModalModel.ModelForAsset(Data.Assets["odd"]));
        Settle();
        Assert.IsType<TemplateAssetModalController>(Modals.ModalController);
        Assert.Equal(isMissing, Errors.Any(line => line.Contains(path)));
        World.Type(Key.Escape);
        Settle();
        Assert.Null(Modals.ModalController);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_list_restores_its_scroll_position_with_its_screen(bool measured)
    {
        Asset("act", "templates/samples/act");
        var rows = Enumerable.Range(0, 40).Select(number => $"row{number}").ToList();
        foreach (var row in rows)
        {
            Words(row, $"title={row}");
            Prefab(row, "act", row);
        }
        Load((TemplateSymbolType.TemplatePrefab, rows[0]));
        TableRect Open()
        {
            var table = Place("list", 0, 0, 300, 200, View.Object).Add(new TableRect { Content = Place("rows", 0, 0, 300, 0, View.Object).Rect });
            table.Content.Object.SetParent(table.Object);
            table.Object.Add(new TemplateAssetTableRect { ItemsPrefabList = $"<{string.Join(',', rows)}>", SupportDynamicItemSizes = measured });
            Setup();
            Frames(4);
            return table;
        }

        var list = Open();
        list.VerticalNormalizedPosition = 0.4f;
        Frames();
        list.Object.Destroy();
        Frames();
        Assert.Equal(0.4f, Open().VerticalNormalizedPosition, 0.001f);
    }

    [Fact]
    public void An_element_that_moved_into_the_screen_is_still_updated_by_its_view()
    {
        new SceneObject("shelf", Screen).Add<SceneSectionAnchor>();
        Words("one", "text=one; place=Leaderboard.shelf");
        Words("two", "text=two; place=Leaderboard.shelf");
        var part = Part(new Label { Text = "{text}" }).Object;
        part.Add<TemplateAssetText>();
        part.Add(new TemplateAssetSceneAnchor { Anchor = "{place}" });
        var unanchored = Part(new TemplateAssetSceneAnchor { Anchor = "MainMenu.shelf" }, "lost");
        Setup("one");
        Assert.Equal(("shelf", "offer", "one"), (part.Parent!.Name, unanchored.Object.Parent!.Name, part.Get<Label>()!.Text));
        Assert.Contains("TemplateAssetSceneAnchor(lost) could not find MainMenu.shelf", Lines[^1]);
        Setup("two");
        Assert.Equal("two", part.Get<Label>()!.Text);
        Assert.Single(View.Object.Children, child => child.Name == "part-Proxy");
        View.Object.Destroy();
        Frames(2);
        Assert.False(part.IsAlive());
    }

    [Fact]
    public void Views_are_refreshed_with_the_profile()
    {
        View.RefreshOnProfileUpdate = true;
        var gift = Part(new TemplateAssetPlayerRankVisibility { ShowRank = "1", UnlockRank = "10" });
        Setup();
        Assert.False(gift.Object.Active);
        ProfileManager.Instance.ApplyUpdate(new() { Stats = new(9, 0, 0, 0, 0, 0, 0, 0) });
        SceneManager.Instance.RefreshProfile();
        Assert.True(gift.Object.Active);
    }

    [Theory]
    [InlineData("https://example.com/a", "https://example.com/a", "https://example.com/a")]
    [InlineData("www.example.com", "https://www.example.com/", "https://www.example.com/")]
    [InlineData("HTTPS://example.com/", "https://example.com/", null)]
    [InlineData("file:///bin/sh", null, null)]
    [InlineData("", null, null)]
    public void Only_web_pages_are_opened(string address, string? byUrl, string? byLink)
    {
        Button(new TemplateAssetUrlButton { Url = address }).SimulateClick(trackAnalytics: false);
        Assert.Equal(byUrl, _browser.Opened);
        _browser.Opened = null;
        Button(new TemplateExternalLink { ExternalLink = address }).SimulateClick(trackAnalytics: false);
        Assert.Equal(byLink, _browser.Opened);
    }

    [Fact]
    public void A_community_link_can_hide_after_its_reward_was_claimed()
    {
        Data.SocialLinks["club"] = new() { SocialLinkId = "club", Display = LocalizedString.Create("CLUB", "The club"), HideAfterClaim = true };
        var card = Part(new Label());
        card.Object.Add<SocialLinkCardDisplay>();
        card.Object.Add(new TemplateAssetSocialLinkView { SocialLink = "club" });
        Setup();
        Assert.Equal(("The club", true), (card.Text, card.Object.Active));
        ProfileManager.Instance.ApplyUpdate(new() { ClaimedSocialLinks = new() { ["club"] = true } });
        Setup();
        Assert.False(card.Object.Active);
    }
}
