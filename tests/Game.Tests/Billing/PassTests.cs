using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests what is bought once and lasts for a month: the pass for gems, and the subscription.</summary>
public sealed class PassTests : ScreenTest
{
    private const string Pass = "thirty_nights";

    private DateTime _now = new(2027, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    public PassTests() => MoveTo(_now);

    [Fact]
    public void A_pass_shows_the_same_count_on_the_shelf_and_in_its_row()
    {
        Open(new MainMenuSceneModel());
        Buy(Data.GemPassOffers[Pass]);
        Driver.Until(() => RecurringProductUtil.IsProductActive(Pass), "the pass");
        var (start, gems) = (_now, Me.Currencies!["gems"].Amount);
        List<string> texts = [];
        foreach (var day in new[] { 1, 1, 2, 5, 31 })
        {
            MoveTo(start.AddDays(day - 0.5));
            ModalManager.Instance.PushModal(StoreGemsSceneModel.GemStore());
            Settle();
            if (Shows("CLAIM")) Press("CLAIM");
            var row = SceneManager.Instance.SceneController!.SceneObject.Make("store/recurringProduct").Need<RecurringProductWidget>();
            row.Setup(RecurringProductUtil.GetPurchasedRecurringProduct(Pass)!);
            texts.Add(row.ProgressText.Text);
            Assert.True(Shows(row.ProgressText.Text));
            row.Object.Destroy();
            ModalManager.Instance.PopModal();
            Settle();
        }
        Assert.Equal(
            ["1 of 30 nights is over", "1 of 30 nights is over", "2 of 30 nights are over", "5 of 30 nights are over", "6 gems a night, if you come"], texts);
        Assert.Equal(gems + 3 * 6, Me.Currencies["gems"].Amount);
    }

    [Fact]
    public void A_view_of_a_pass_tells_its_price_and_how_far_it_is()
    {
        Open(new MainMenuSceneModel());
        var product = Data.GemPassOffers[Pass].StoreProduct;
        var row = new SceneObject("Row", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        var price = new SceneObject("Price", row, layout: true).Add(new Label { Text = "{sp.vendorPrice}" });
        price.Object.Add<TemplateAssetText>();
        var details = new SceneObject("Details", row, layout: true).Add<Label>();
        details.Object.Add(new StoreProductDetailsText
        {
            ClaimableFormat = "{0} of {1}", ClaimedFormat = "{0} of {1} night{2} left", LapsedFormat = "{0} again?",
        });
        row.Add<StoreProductInstanceView>().Setup(product, null, []);
        Driver.Until(() => price.Text == "€4.99", "the price");
        Assert.Equal("6 gems a night, if you come", details.Text);

        Buy(Data.GemPassOffers[Pass]);
        Driver.Until(() => RecurringProductUtil.IsProductActive(Pass), "the pass");
        Driver.Pass(0.1);
        Assert.Equal("1 of 30", details.Text);
        Game.Send(new Protocol.ClaimPurchasedItemRequest(Pass));
        Driver.Pass(0.1);
        Assert.Equal("29 of 30 nights left", details.Text);
        MoveTo(_now.AddDays(31));
        Driver.Pass(0.1);
        Assert.Equal("Thirty Nights of Gems again?", details.Text);
    }

    /// <summary>The inbox has to load assets before it can follow a release.</summary>
    [Fact]
    public void Views_of_a_pass_outlive_it_in_a_release_that_lacks_it()
    {
        Open(new MainMenuSceneModel());
        Buy(Data.GemPassOffers[Pass]);
        Driver.Until(() => RecurringProductUtil.IsProductActive(Pass), "the pass");
        Settle();
        var page = SceneManager.Instance.SceneController!.SceneObject;
        page.Make("store/recurringProduct").Need<RecurringProductWidget>().Setup(RecurringProductUtil.GetPurchasedRecurringProduct(Pass)!);
        var details = new SceneObject("Details", page, layout: true).Add<Label>();
        details.Object.Add<StoreProductDetailsText>().Setup(Data.StoreProducts[Pass], null, null!);
        Data.StoreProducts.Remove(Pass);
        Driver.Pass(0.1);
        Assert.Equal("6 gems a night, if you come", details.Text);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void The_benefits_of_each_level_load_their_own_pictures()
    {
        Data.Assets["drop"] = new() { AssetId = "drop", AssetPath = "pictures/icons/affinity_water" };
        Data.VipSettings.VipBenefitsListAssetId = Data.VipPrefabs[Data.VipSettings.VipNonActivePrefabId!].AssetId;
        Data.Templates["benefits"] = [new("title", "Benefits"), new("text", "Of this level"), new("picture", "drop"), new("trial", "")];
        var level = Data.VipBenefitDisplays[1];
        (level.TemplateIds, level.TemplatePrefetch) = (["benefits"], [new(TemplateSymbolType.Sprite, "drop")]);
        Open(new VipDetailsModel { SelectedLevel = 1 });
        Assert.True(Shows("Of this level"));
        Assert.Empty(Game.Errors());
    }

    /// <summary>The second one is as high as the texts in it, which have more room on the page than in the template.</summary>
    [Theory]
    [InlineData("templates/vip/banner", 170)]
    [InlineData("templates/samples/vipBanner", 87)]
    public void The_page_makes_room_for_the_whole_banner(string template, float height)
    {
        Data.Assets["banner"] = new() { AssetId = "banner", AssetPath = template };
        Data.VipPrefabs[Data.VipSettings.VipNonActivePrefabId!].AssetId = "banner";
        Open(new VipDetailsModel());
        var anchor = Driver.Below<VipDetailsController>().Single().MainMessageAnchor;
        Assert.Equal((height, height), (anchor.Rect.Height, anchor.NeedBelow<VipInfoView>().Rect.Height));
    }

    [Fact]
    public void The_royal_box_opens_and_closes_with_the_trial_and_the_subscription()
    {
        Open(new VipDetailsModel());
        var teams = Me.TeamGroups![0].Teams.Count;
        Expect(isVip: false, "JOIN THE CLUB!");
        Press("TRY IT FOR 3 DAYS");
        Press("OK");
        Expect(isVip: true, "YOU ARE A VIP!");
        MoveTo(_now.AddDays(4));
        Expect(isVip: false, "JOIN THE CLUB!");
        Subscribe();
        Press("OK");
        Driver.Until(() => Shows("Bravo!"), "the promotion");
        Press("OK");
        Expect(isVip: true, "YOU ARE A VIP!");
        Assert.True(Shows("Your level: 2"));
        Assert.Equal((100, teams + 1), (Me.Currencies!["applause"].Amount, Me.TeamGroups[0].Teams.Count));
        MoveTo(_now.AddDays(29));
        Expect(isVip: true, "YOU ARE A VIP!");
        MoveTo(_now.AddDays(2));
        Expect(isVip: false, "JOIN THE CLUB!");

        void Expect(bool isVip, string title)
        {
            Settle();
            Assert.True(Shows(title));
            Assert.True(Shows(isVip ? "Your seat is warm" : "A seat in the Royal Box"));
            Assert.Equal((isVip, isVip ? 15 : 30), (Me.VipInfo!.Active, Me.GetModifiedRaidBossCooldownMinutes(30)));
            Assert.Equal(isVip, Data.Stores["royal_box"].Items[0].IsUnlockedFor(Me));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_welcome_replaces_the_notice_or_sheet_in_which_the_player_subscribes(bool isInStore)
    {
        Open(new MainMenuSceneModel());
        Me.VipInfo!.DisplayActivate = false;
        ModalManager.Instance.PushModal(isInStore ? StoreGemsSceneModel.GemStore() : VipInfoModalModel.CreateExclusiveModel("This"));
        Settle();
        World.Tap((isInStore ? Driver.Below<StoreOfferView>().Single(static view => view.Item?.OfferId == "royal_seat").BuyButton!
            : Driver.Below<OfferBuyButton>().Single()).Object);
        Settle();
        Press("RING IT UP");
        Driver.Pass(2);
        Settle();
        Assert.True(Shows("Welcome to the Royal Box"));
    }

    [Fact]
    public void A_notice_closes_after_a_purchase_with_a_question()
    {
        Game.Change(static player => player.Grant(new Reward("gems", LootItemType.Currency, 40)));
        Open(new MainMenuSceneModel());
        Me.VipInfo!.DisplayActivate = false;
        ModalManager.Instance.PushModal(VipInfoModalModel.CreateExclusiveModel("This"));
        Settle();
        var button = Driver.Below<OfferBuyButton>().Single();
        button.Setup(Data.CardOffers["name_tag"]);
        World.Tap(button.Object);
        Settle();
        Press("BUY");
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void A_second_player_on_the_same_computer_gets_a_notice_instead_of_the_subscription()
    {
        Open(new VipDetailsModel());
        Subscribe();
        Assert.True(Me.VipInfo!.Active);
        Press("OK");

        AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken("somebody else");
        Game.SignIn();
        Assert.False(Me.VipInfo!.Active);
        OffersManager.Instance.Buy(Data.SubscriptionOffers["royal_seat"]);
        Driver.Until(() => Shows("This seat is taken"), "the notice");
        Assert.False(Me.VipInfo!.Active);
    }

    private void Subscribe()
    {
        Buy(Data.SubscriptionOffers["royal_seat"]);
        Driver.Until(() => Shows("Welcome to the Royal Box"), "the subscription");
        Settle();
    }

    private void Buy(IOffer offer)
    {
        OffersManager.Instance.Buy(offer);
        Driver.Until(() => Shows("RING IT UP"), "the till");
        Settle();
        Press("RING IT UP");
    }

    /// <summary>Signs in again, since a session lasts a day.</summary>
    private void MoveTo(DateTime now)
    {
        _now = now;
        Game.Server.Clock.Source = () => _now;
        Game.SignIn();
        Game.SyncClock();
    }
}
