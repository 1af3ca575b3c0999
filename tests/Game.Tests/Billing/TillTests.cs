using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests purchases for money as players see them.</summary>
public sealed class TillTests : ScreenTest
{
    private const string Cheapest = "€0.99";

    private static long Gems => Me.Currencies!["gems"].Amount;

    [Fact]
    public void Two_taps_buy_gems_and_the_window_says_that_nothing_is_charged()
    {
        Open(new MainMenuSceneModel());
        var opened = World.Clock.RealTime;
        OpenGemStore();
        Assert.InRange(World.Clock.RealTime - opened, 0, 1);
        var gems = Gems;
        Press(Cheapest);
        Assert.True(Shows("NOTHING IS CHARGED"));
        Press("RING IT UP");
        Driver.Until(() => Gems == gems + 20, "the gems");
        Settle();
        Assert.True(Shows(Cheapest));
    }

    [Fact]
    public void A_spinner_shows_that_a_slow_till_is_about_to_open()
    {
        OpenGemStore();
        var slow = Game.Server.Faults.Inject(Server.FaultKind.Stall, "billing/products");
        World.Tap(Driver.Below<Label>().First(static label => label.Text == Cheapest).Object);
        Driver.Pass(3);
        var spinner = ChromeManager.Instance.Chrome.WaitSpinner;
        Assert.True(spinner.IsSpinning);
        slow.Release();
        Driver.Until(() => Shows("RING IT UP") && !spinner.IsSpinning, "the till");
    }

    [Fact]
    public void Large_purchases_bring_a_bonus()
    {
        OpenGemStore();
        Press("€9.99");
        Press("RING IT UP");
        Driver.Until(() => Shows("Purchase Bonuses"), "the bonus");
        Settle();
        Assert.True(Shows("Thank you for purchasing the Drum of Gems pack. These bonus cards have been added to your inventory."));
        Assert.Equal(1, Me.Catalysts!["thread_gold"]);
    }

    [Fact]
    public void Prices_change_with_the_language_outside_of_the_store_too()
    {
        World.Service<StoredSettings>().Set("userLanguageSetting", "German");
        Game.Poll();
        var product = Data.IapProducts["gems_20"].VendorProductId;
        Driver.Until(() => StoreManager.Instance.PriceDisplayForVendorProductId(product) == "0,99 €", "the new price");
    }

    [Fact]
    public void The_gem_store_says_that_the_till_is_not_ready_yet()
    {
        Open(new MainMenuSceneModel());
        StoreManager.Instance.HandleAppRestart();
        ModalManager.Instance.PushModal(StoreGemsSceneModel.GemStore());
        Settle();
        Assert.True(Shows("Initializing ... Please try again shortly."));
    }

    [Fact]
    public void A_purchase_without_a_store_ends()
    {
        Open(new MainMenuSceneModel());
        World.Service<StoreProvider>().Store = new UnsupportedStore();
        var purchase = StoreManager.Instance.BuyIAPProduct("gems_20");
        Driver.Until(() => Shows("Service temporarily unavailable. Please try again later."), "the explanation");
        Press("OK");
        Assert.NotNull(purchase.Error);
    }

    [Fact]
    public void A_purchase_ends_even_if_a_link_removes_the_explanation_of_its_failure()
    {
        Open(new MainMenuSceneModel());
        World.Service<StoreProvider>().Store = new UnsupportedStore();
        var purchase = StoreManager.Instance.BuyIAPProduct("gems_20");
        Driver.Until(() => Shows("Service temporarily unavailable. Please try again later."), "the explanation");
        PopupManager.Instance.KillAllPopups();
        Settle();
        Assert.NotNull(purchase.Error);
    }

    [Theory]
    [InlineData("onUnexpectedStoreError", """{"errorCode": 3}""")]
    [InlineData("onBillingNotSupported", "")]
    public void A_store_that_fails_while_it_is_asked_for_prices_sells_only_what_is_wanted_later(string message, string text)
    {
        Open(new MainMenuSceneModel());
        var (store, manager) = (new SilentStore(), StoreManager.Instance);
        World.Service<StoreProvider>().Store = store;
        manager.HandleAppRestart();
        manager.Connect();
        Driver.Until(() => store.IsAskedForPrices, "the request");
        var purchase = manager.BuyIAPProduct("gems_20");
        IAPStoreEvents.Instance.Receive(message, text);
        Settle();
        if (PopupManager.Instance.PopupIsActive) Press("OK");
        Driver.Pass(1);
        Assert.Equal((ErrorReason.Client_IAP_TryAgain, 0), (purchase.Error?.ErrorReason, store.Sold.Count));

        manager.BuyIAPProduct("gems_110");
        Driver.Pass(1);
        Assert.Equal([Data.IapProducts["gems_110"].VendorProductId], store.Sold);
    }

    [Fact]
    public void What_is_paid_already_is_shown_even_if_it_arrives_after_the_player_has_gone_on()
    {
        Open(new MainMenuSceneModel());
        Game.Server.Faults.Inject(ErrorReason.RequestSpecific, "iap");
        OffersManager.Instance.Buy(Data.GachaOffers["welcome_trunk"]);
        Driver.Until(() => Shows("RING IT UP"), "the till");
        Press("RING IT UP");
        Driver.Until(() => Shows("Product purchase in-progress. Sorry for the delay."), "the explanation");
        Press("OK");
        Game.Server.Faults.Inject(Server.FaultKind.Stall, "iap");
        OffersManager.Instance.Buy(Data.GachaOffers["welcome_trunk"]);
        Driver.Until(() => Game.Server.Faults.Stalled > 0, "the receipt");
        Driver.Pass(2);
        Game.Server.Faults.Clear();
        Driver.Until(() => Shows("Found in the drawer"), "the pack");
    }

    [Fact]
    public void A_purchase_of_what_is_owned_but_cant_be_found_ends_with_an_error()
    {
        Open(new MainMenuSceneModel());
        World.Service<StoreProvider>().Store = new SilentStore();
        var purchase = StoreManager.Instance.BuyIAPProduct("gems_20");
        IAPStoreEvents.Instance.Report("onProductPurchaseAlreadyOwned", Data.IapProducts["gems_20"].VendorProductId);
        Driver.Until(() => purchase.Done, "the end");
        Assert.Equal(ErrorReason.Client_IAP_TryAgain, purchase.Error?.ErrorReason);
    }

    [Fact]
    public void A_late_payment_of_another_product_leaves_a_purchase_alone()
    {
        Open(new MainMenuSceneModel());
        World.Service<StoreProvider>().Store = new SilentStore();
        var purchase = StoreManager.Instance.BuyIAPProduct("gems_20");
        IAPStoreEvents.Instance.Report("onProductPurchase", Data.IapProducts["gems_110"].VendorProductId);
        Driver.Pass(1);
        Assert.False(purchase.Done);

        IAPStoreEvents.Instance.Report("onProductPurchase", Data.IapProducts["gems_20"].VendorProductId);
        Driver.Until(() => purchase.Done, "the result");
    }

    [Fact]
    public void The_last_price_that_a_store_reports_for_a_product_counts()
    {
        Open(new MainMenuSceneModel());
        IAPStoreEvents.Instance.Receive("onProductDetailsRefreshed", """[{"productId": "hat", "price": "1 €"}, {"productId": "hat", "price": "2 €"}]""");
        Assert.Equal("2 €", StoreManager.Instance.PriceDisplayForVendorProductId("hat"));
    }

    /// <summary>Never reports the outcome of a call.</summary>
    private sealed class SilentStore : IStore
    {
        public bool IsAskedForPrices { get; private set; }
        public List<string> Sold { get; } = [];

        public bool Setup()
        {
            IAPStoreEvents.Instance.Receive("onStoreInitialized");
            return true;
        }

        public void PurchaseItem(string vendorProductId) => Sold.Add(vendorProductId);
        public bool ConsumeItem(VendorPurchase purchase) => true;
        public string GetTransactionId(VendorPurchase purchase) => purchase.OrderId;
        public void RefreshProductDetails(IReadOnlyList<string> vendorProductIds) => IsAskedForPrices = true;
        public void FetchUnfinishedTransactions() { }
    }

    [Theory]
    [InlineData("NOT NOW", null)]
    [InlineData("OWNED", null)]
    [InlineData("NO SERVICE", "Service temporarily unavailable. Please try again later.")]
    [InlineData("ERROR", "Product purchase in-progress. Sorry for the delay.")]
    public void After_each_outcome_the_next_purchase_works(string button, string? message)
    {
        World.Service<StoredSettings>().Set(DebugOptions.Setting, 1);
        OpenGemStore();
        var gems = Gems;
        Press(Cheapest);
        Press(button);
        if (message is not null)
        {
            Assert.True(Shows(message));
            Press("OK");
        }
        Assert.False(BlockableEventSystem.Instance.IsBlocked(InputBlockerType.Scene) || BlockableEventSystem.Instance.IsBlocked(InputBlockerType.Modal));
        Assert.Equal(gems, Gems);
        Driver.Until(() => Shows(Cheapest), "the price, since there is no order");

        Press("€9.99");
        Press("RING IT UP");
        Driver.Until(() => Gems == gems + 240, "the gems");
    }

    [Fact]
    public void A_purchase_that_is_paid_late_arrives_by_itself()
    {
        World.Service<StoredSettings>().Set(DebugOptions.Setting, 1);
        OpenGemStore();
        var gems = Gems;
        Press(Cheapest);
        Press("IN A MINUTE");
        Press("OK");
        Assert.True(Shows("Purchasing..."));
        Assert.Single(Data.StoreProducts, IsIncomplete);
        Game.Server.Clock.Shift = TimeSpan.FromMinutes(2);
        Game.Pass(62);
        Driver.Until(() => Shows("Found in the drawer"), "the gems");
        Assert.Equal(gems + 20, Gems);
        Press("OK");
        Assert.True(Shows(Cheapest));
        Assert.DoesNotContain(Data.StoreProducts, IsIncomplete);

        static bool IsIncomplete(KeyValuePair<string, StoreProduct> entry) => entry.Value.IsIAP && StoreManager.Instance.IsProductPurchaseIncomplete(entry.Key);
    }

    [Fact]
    public void Packs_campaigns_and_costumes_are_sold_for_money_too()
    {
        Open(new MainMenuSceneModel());
        Buy(Data.GachaOffers["welcome_trunk"], () => Me.Heroes!.Values.Any(static hero => hero.ConfigHeroId == "r2_water_warden"));
        Buy(Data.InboxCampaignOffers!["suppers"], () => Me.InboxCampaignClaims!.ContainsKey("suppers"));
        Buy(Data.CardOffers["honey_costume"], () => Me.Skins?.ContainsKey("r2_fire_warden_honey") == true);

        void Buy(IOffer offer, Func<bool> hasArrived)
        {
            Assert.False(hasArrived());
            OffersManager.Instance.Buy(offer);
            Driver.Until(() => Shows("RING IT UP"), "the till");
            Settle();
            Press("RING IT UP");
            Driver.Until(hasArrived, offer.Id);
            if (offer is GachaOffer)
            {
                PackTests.SeeAll(Driver);
                Press("CONTINUE");
                return;
            }
            Driver.Until(() => ModalManager.Instance.ModalIsActive, "the presentation");
            ModalManager.Instance.ClearAllDismissibleModals();
            Driver.Until(() => !ModalManager.Instance.ModalIsActive, "the end of the presentation");
        }
    }

    /// <summary>The till must not hide the message about the connection, and the order is made once.</summary>
    [Fact]
    public void An_order_survives_a_lost_response()
    {
        OpenGemStore();
        var gems = Gems;
        Game.Server.Faults.Inject(Server.FaultKind.TruncateResponse, "billing/purchase");
        Press(Cheapest);
        Press("RING IT UP");
        Driver.Until(() => Gems == gems + 20, "the gems");
    }

    [Fact]
    public void What_is_paid_but_refused_is_explained_and_arrives_with_the_next_try()
    {
        OpenGemStore();
        var gems = Gems;
        Game.Server.Faults.Inject(Protocol.ErrorReason.RequestSpecific, "iap");
        Press(Cheapest);
        Press("RING IT UP");
        Driver.Until(() => Shows("Product purchase in-progress. Sorry for the delay."), "the explanation");
        Press("OK");
        Assert.Equal(gems, Gems);
        Press(Cheapest);
        Driver.Until(() => Gems == gems + 20, "the gems");
    }

    private void OpenGemStore()
    {
        if (SceneManager.Instance.SceneController is null) Open(new MainMenuSceneModel());
        // It comes first, and moves larger packs below the edge.
        Data.Stores["gem_counter"].Items.RemoveAll(static item => item.OfferId == "jar_of_prisms");
        ModalManager.Instance.PushModal(StoreGemsSceneModel.GemStore());
        Settle();
        Driver.Until(() => Shows(Cheapest), "the prices");
    }
}
