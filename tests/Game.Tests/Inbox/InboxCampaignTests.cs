using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class InboxCampaignTests : ScreenTest
{
    private const string Week = "first_week";

    private static InboxCampaign Campaign => Data.InboxCampaigns[Week];

    private static List<string> Windows => [.. ModalManager.Instance.ModalController!.SceneObject.GetAllBelow<Label>().Select(static label => label.Text)];

    [Fact]
    public void A_gift_is_claimed_from_its_row_and_shows_what_comes_next()
    {
        Open(new MessageCenterSceneModel());
        Press("CLAIM");
        Assert.Contains("Gift 1 of 7", Windows);
        Assert.Contains("Gift 3", Windows);
        Press("MORE");
        Assert.Contains("Gift 7", Windows);
        Press("BACK");
        Driver.TapBeside();
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.False(Shows("CLAIM"));

        // The row follows the clock.
        Game.Server.Clock.Shift += TimeSpan.FromDays(1.1);
        Game.Poll();
        SceneManager.Instance.RefreshCurrentScene();
        Settle();
        Assert.True(Shows("Gift 2 is waiting"));
    }

    [Fact]
    public void The_row_promises_no_gift_after_the_last_one()
    {
        var made = Campaign.TotalClaims - 1;
        Game.Change(player => player.CampaignClaims[Week] = new(Week, made, DateTimeUTC.Epoc, DateTimeUTC.Epoc) { NextClaimTime = DateTimeUTC.Epoc });
        Open(new MessageCenterSceneModel());
        Press("CLAIM");
        Driver.TapBeside();
        Settle();
        Assert.True(Shows("All gifts are yours"));
        Assert.DoesNotContain(Texts(), static text => text.StartsWith("Next gift in", StringComparison.Ordinal));
    }

    [Fact]
    public void A_tap_on_the_claimed_gift_closes_its_window()
    {
        Game.Change(static player => player.CampaignClaims[Week] = new(Week, 0, DateTimeUTC.Epoc, DateTimeUTC.Epoc) { NextClaimTime = DateTimeUTC.Epoc });
        Open(new MessageCenterSceneModel());
        Press("CLAIM");
        Press("MORE");
        Press("BACK");
        World.Tap(ModalManager.Instance.ModalController!.SceneObject.GetAllBelow<ItemCard>()[0].Object);
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Theory]
    [InlineData("first_week", true)]
    [InlineData("forgotten", false)]
    public void A_claim_that_comes_too_early_or_is_unknown_gets_an_empty_answer_and_shows_nothing(string id, bool isKnown)
    {
        Game.Send(new ClaimInboxCampaignRequest(Week));
        var early = Game.Send(new ClaimInboxCampaignRequest(id));
        Assert.Empty(early.Rewards);
        if (!isKnown) return;
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(new InboxCampaignClaimModalModel(id, ThriftServer.Instance.Send(new ClaimInboxCampaignRequest(id))));
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void An_endless_campaign_repeats_its_gifts_and_announces_the_greater_ones()
    {
        Game.Server.Change(static state => state.Config.InboxCampaigns[Week].TotalClaims = -1);
        Game.Change(static player => player.CampaignClaims[Week] = new(Week, 14, DateTimeUTC.Epoc, DateTimeUTC.Epoc) { NextClaimTime = DateTimeUTC.Epoc });
        var claimed = Game.Send(new ClaimInboxCampaignRequest(Week));
        Assert.Equal(("gold", 500), (claimed.Rewards.Single().Id, claimed.Rewards.Single().Amount));
        Assert.Equal([17, 21, 24], claimed.Highlights!.Select(static highlight => highlight.ClaimCount));
        Game.Server.Change(static state => state.Config.InboxCampaigns[Week].TotalClaims = 7);
    }

    [Fact]
    public void New_campaigns_are_presented_once_and_one_after_another()
    {
        Open(new MainMenuSceneModel());
        Game.Change(static player => player.Grant([new Reward("tea", LootItemType.InboxCampaign, 1), new("bouquet_pass", LootItemType.InboxCampaign, 1)]));
        SceneManager.Instance.ShowDueModalOrRefresh();
        // If the game ended now, the next start would present the second one.
        Present("Tea in Three Cups", "bouquet_pass");
        Present("Ten Nights of Gems");
        Assert.False(ModalManager.Instance.ModalIsActive);

        void Present(string name, params string[] waiting)
        {
            Driver.Until(() => ModalManager.Instance.ModalController is InboxCampaignRedeemModalController && Windows.Contains(name), name);
            Settle();
            Assert.Equal(waiting, Me.InboxCampaignsToShow!);
            ModalManager.Instance.ModalController!.OnScrimPressedCallback();
            Settle();
        }
    }

    /// <param name="claims">-1 for a player without a record of claims.</param>
    [Theory]
    [InlineData(-1, "", "0", "")]
    [InlineData(0, "0", "4", "YES")]
    [InlineData(7, "7", "0", "YES")]
    public void A_claimed_gift_tells_how_many_are_left_until_the_next_greater_one(int claims, string count, string left, string isVisible)
    {
        Game.Change(player =>
        {
            player.CampaignClaims.Remove(Week);
            if (claims >= 0) player.CampaignClaims[Week] = new(Week, claims, DateTimeUTC.Epoc, DateTimeUTC.Epoc);
        });
        var view = new SceneObject("gift", World.PersistentScene.Root, layout: true).Add<ClaimResponseView>();
        view.Setup(new(Week, [], [new(5, [])]), null, []);
        Assert.Equal([count, left, isVisible, ""],
            Read(view, "inbox.claim.count", "inbox.highlight.1.counttill", "inbox.highlight.1.visible", "inbox.highlight.2.visible"));
    }

    [Theory]
    [InlineData(-1, 4, "5", "", "-1")]
    [InlineData(10, 10, "10", "10", "10")]
    public void The_view_of_a_campaign_knows_its_numbers(int total, int claims, string next, string totalText, string totalCount)
    {
        Game.Change(player => player.CampaignClaims[Week] = new(Week, claims, DateTimeUTC.Epoc, DateTimeUTC.Epoc));
        Campaign.TotalClaims = total;
        var view = new SceneObject("campaign", World.PersistentScene.Root, layout: true).Add<InboxCampaignView>();
        view.Setup(Campaign, null, []);
        Assert.Equal([next, totalText, totalCount],
            Read(view, "inbox.next.claim.count.text", "inbox.campaign.total.claims.text", "inbox.campaign.total.claims.count"));
    }

    private static IEnumerable<string> Read(TemplateAssetView view, params string[] symbols) =>
        symbols.Select(symbol => view.GetReplacement($"{{{symbol}}}", isString: false));

    [Fact]
    public void The_view_of_an_offer_shows_the_price_as_soon_as_the_store_knows_it()
    {
        var (id, product) = (Data.InboxCampaignOffers!.Keys.First(), Data.IapProducts.First());
        var offer = Data.InboxCampaignOffers[id];
        offer.IapProductId = product.Key;
        var view = new SceneObject("offer", World.PersistentScene.Root, layout: true);
        var price = view.Add<Label>();
        var shown = view.Add<InboxCampaignOfferView>();
        shown.PriceText = price;
        shown.Setup(offer, null, []);
        Driver.Until(() => price.Text == StoreManager.Instance.GetVendorProductPrice(product.Value.VendorProductId)?.PriceDisplay, "the price");
    }

    [Fact]
    public void A_picture_fills_until_the_next_claim_is_due()
    {
        Game.Change(static player => player.CampaignClaims[Week] = new(Week, 2, DateTimeUTC.Epoc, DateTimeUTC.FromDateTime(player.Game.Now.AddMinutes(-30)))
        {
            NextClaimTime = DateTimeUTC.FromDateTime(player.Game.Now.AddMinutes(30)),
        });
        var image = new SceneObject("clock", World.PersistentScene.Root, layout: true).Add<Image>();
        image.Object.Add<InboxCampaignNextClaimFill>().Setup(null, Campaign, Me, image, new LiteralTemplateSource());
        Assert.Equal(FillMode.FromLeft, image.FillMode);
        Assert.Equal(0.5, image.FillAmount, 0.01);
    }

    [Fact]
    public void Elements_compare_claims_and_milestones()
    {
        Game.Change(static player => player.CampaignClaims[Week] = new(Week, 2, DateTimeUTC.Epoc, player.Game.Time)
        {
            NextClaimIndex = 3, NextClaimTime = player.Game.Time,
        });
        Assert.Equal((2, 3), (Campaign.GetClaimIndex(Me), Campaign.GetNextClaimIndex(Me)));
        var label = new SceneObject("text", World.PersistentScene.Root, layout: true);
        label.Add<Label>().Text = "{next.remaining} more, {claim.remaining} left";
        var milestone = label.Add<InboxCampaignClaimProgressText>();
        (milestone.InboxCampaignId, milestone.TargetList) = (Week, "<3,7>");
        milestone.Setup(null, new LiteralTemplateSource(), milestone);
        Assert.Equal("0 more, 1 left", label.Need<Label>().Text);

        // After the last milestone there is nothing to count.
        milestone.TargetList = "<1>";
        milestone.Setup(null, new LiteralTemplateSource(), milestone);
        Assert.False(label.Active);
    }
}
