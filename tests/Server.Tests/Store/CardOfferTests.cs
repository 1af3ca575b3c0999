using QV.Config;
using QV.Protocol;

namespace QV.Tests;

/// <summary>Tests offers with a limited number of purchases, which replace each other.</summary>
public sealed class CardOfferTests
{
    private const string Jar = "jar_of_prisms", Next = "more_tickets";

    [Fact]
    public void A_sold_out_offer_gives_way_to_the_next_and_is_not_sold_again()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        game.Change(player => player.Grant(new Profile.Reward("gold", LootItemType.Currency, 20_000)));
        var offer = ConfigManager.Data.CardOffers[Jar];
        offer.UnlockCardOfferId = Next;
        Assert.Equal((1, Jar), (offer.AvailableInventory, offer.FirstValidStepUpCardOffer?.CardOfferId));

        var gems = ProfileManager.Player.Currencies!["gems"].Amount;
        game.Send(new PurchaseOfferRequest(Jar, OfferType.Card));
        Assert.Equal(gems + offer.ProductAmount, ProfileManager.Player.Currencies["gems"].Amount);
        Assert.Equal((0, Next), (offer.AvailableInventory, offer.FirstValidStepUpCardOffer?.CardOfferId));
        Assert.Equal(ErrorReason.RequestSpecific, game.Refusal(new PurchaseOfferRequest(Jar, OfferType.Card)));
    }
}
