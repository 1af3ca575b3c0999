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

    private static long Gems => Me.Currencies!["gems"].Amount;
    private static StoreInventoryItem Item => Data.Stores["gem_counter"].Items.Find(static item => item.IncentivizedAd == true)!;

    private void Watch(double seconds)
    {
        OffersManager.Instance.Buy(Item.Offer!, Item);
        Driver.Until(() => Shows("LEAVE"), "the curtain");
        Game.Pass(seconds);
    }
}
