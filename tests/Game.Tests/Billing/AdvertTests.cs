using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class AdvertTests : ScreenTest
{
    [Theory]
    [InlineData(5, "LEAVE", 0)]
    [InlineData(13, "TAKE IT", 2)]
    public void Only_those_who_stay_to_the_end_are_paid(double seconds, string button, int paid)
    {
        Open(new MainMenuSceneModel());
        var gems = Gems;
        Watch(seconds);
        Press(button);
        Driver.Until(() => !PopupManager.Instance.PopupIsActive && Gems == gems + paid, "the end");
    }

    [Theory]
    [InlineData(5, 2, 0)]
    [InlineData(13, 1, 2)]
    public void The_back_key_ends_an_unfinished_video_only_at_the_second_press(double seconds, int presses, int paid)
    {
        Open(new MainMenuSceneModel());
        var gems = Gems;
        Watch(seconds);
        for (var i = 0; i < presses; i++)
        {
            Assert.True(PopupManager.Instance.PopupIsActive);
            World.Type(Key.Escape);
            Driver.Pass(1);
        }
        Driver.Until(() => !PopupManager.Instance.PopupIsActive && Gems == gems + paid, "the end");
    }

    [Theory]
    [InlineData(5, "LEAVE")]
    [InlineData(13, "TAKE IT")]
    public void The_buttons_are_in_view_on_a_short_page(double seconds, string button)
    {
        World.Screen.Height = World.Screen.Width * 16 / 9;
        Open(new MainMenuSceneModel());
        Watch(seconds);
        Driver.Until(() => Shows(button), "the button");
        var place = World.Pointer.PlaceOf(Driver.Below<Label>().Find(label => label.Text == button)!.Object);
        Assert.InRange(place.Y, 0, World.Screen.Height);
    }

    [Fact]
    public void A_reward_that_was_lost_with_the_program_needs_no_second_video()
    {
        Open(new MainMenuSceneModel());
        var gems = Gems;
        Watch(13);
        OffersManager.Instance.StopRoutines();
        PopupManager.Instance.PopPopup();
        Settle();
        Assert.Equal(gems, Gems);

        OffersManager.Instance.Buy(Item.Offer!, Item);
        Driver.Until(() => Gems == gems + 2, "the gems");
        Settle();
        Assert.False(PopupManager.Instance.PopupIsActive);
        Assert.Equal("", World.Service<StoredSettings>().GetText("unpaidVideo"));
    }

    [Fact]
    public void Each_video_has_an_id_of_its_own_and_knows_its_offer()
    {
        Open(new MainMenuSceneModel());
        var network = new Network();
        World.Provide<RewardedAds>(network);
        for (var i = 0; i < 2; i++)
        {
            OffersManager.Instance.Buy(Item.Offer!, Item);
            Settle();
        }
        Assert.Equal([Item.Card, Item.Card], network.Shown.ConvertAll(static video => video.Offer));
        Assert.NotEqual(network.Shown[0].Id, network.Shown[1].Id);
    }

    /// <param name="providers">The types of the entries, in their order. Those in brackets are switched off.</param>
    [Theory]
    [InlineData("AdMediation", true, 1)]
    [InlineData("AdMediation", false, 0)]
    [InlineData("EngineAds (AdMediation) AdMediation", true, null)]
    [InlineData("EngineAds", true, null)]
    public void The_first_entry_of_the_provider_decides_whether_a_first_video_is_loaded(string providers, bool preloads, int? videos)
    {
        Data.AdProviderSettings = [.. providers.Split(' ').Select(name => new AdProviderSettings
        {
            Type = Enum.Parse<AdProviderType>(name.Trim('(', ')')), Enabled = name[0] != '(', AndroidPreloadInitialAd = preloads,
        })];
        var network = new Network();
        World.Provide<RewardedAds>(network);
        StartupManager.Instance.LegalizedSetup();
        Assert.Equal((videos is not null, videos ?? 0), (AdManager.IsAnyProviderEnabled(), network.Videos));
    }

    private sealed class Network : RewardedAds
    {
        public int Videos { get; private set; }

        public List<(string Id, CardOffer? Offer)> Shown { get; } = [];

        public override bool IsAvailable => true;

        public override void Preload() => Videos++;

        public override IEnumerator Show(string instanceId, Action<AdVideoResult> ended)
        {
            Shown.Add((instanceId, Offer));
            ended(AdVideoResult.Rewarded);
            yield break;
        }
    }

    private static long Gems => Me.Currencies!["gems"].Amount;
    private static StoreInventoryItem Item => Data.Stores["gem_counter"].Items.Find(static item => item.IncentivizedAd == true)!;

    private void Watch(double seconds)
    {
        OffersManager.Instance.Buy(Item.Offer!, Item);
        Driver.Until(() => Shows("LEAVE"), "the curtain");
        Game.Pass(seconds);
    }
}
