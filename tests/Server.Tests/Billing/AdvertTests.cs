using QV.Config;

namespace QV.Tests;

public sealed class AdvertTests : ScreenTest
{
    [Theory]
    [InlineData(5, "LEAVE", 0)]
    [InlineData(13, "TAKE IT", 2)]
    public void Only_those_who_stay_to_the_end_are_paid(double seconds, string button, int paid)
    {
        Open(new MainMenuSceneModel());
        var gems = Me.Currencies!["gems"].Amount;
        var item = Data.Stores["gem_counter"].Items.Find(static item => item.IncentivizedAd == true)!;
        OffersManager.Instance.Buy(item.Offer!, item);
        Driver.Until(() => Shows("LEAVE"), "the curtain");
        Game.Pass(seconds);
        Press(button);
        Driver.Until(() => !PopupManager.Instance.PopupIsActive && Me.Currencies!["gems"].Amount == gems + paid, "the end");
    }
}
