using QV.Config;
using QV.Content;
using QV.Server;

namespace QV.Tests;

public sealed class OfferTests
{
    [Fact]
    public void The_server_learns_once_which_offers_the_player_has_seen()
    {
        var book = Book.Write();
        foreach (var id in new[] { "curtain", "lamp" }) book.Data.CardOffers[id] = Members.Complete(new CardOffer { CardOfferId = id });
        using var game = new TestGame(options: new ServerOptions { Content = TestContent.Pack(book) });
        game.SignIn();
        void Sync()
        {
            var routine = ProfileManager.Instance.StartRoutine(ProfileManager.SyncOfferSeen());
            game.Until(() => routine.Ended, "the server to hear of the offers");
        }
        var player = ProfileManager.Player;
        player.PendingOffersSeen.UnionWith(["curtain", "unheard of"]);
        Sync();
        Assert.Equal(["curtain"], player.SeenOfferIds!);
        Assert.Empty(player.PendingOffersSeen);

        var revision = ProfileManager.PlayerRevision;
        player.PendingOffersSeen.Add("curtain");
        Sync();
        Assert.Equal(revision, ProfileManager.PlayerRevision);
        Assert.Empty(player.PendingOffersSeen);
    }

    [Fact]
    public void An_offer_that_no_store_lists_can_be_shown_and_explained()
    {
        const string Offer = "first_light";
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        var (data, player) = (ConfigManager.Data, ProfileManager.Player);
        Assert.DoesNotContain(data.StoreInventories.Values.SelectMany(static shelf => shelf), static item => item.OfferId == Offer);
        var item = StoreInventoryItem.ForOffer(data, Offer)!;
        Assert.Same(data.GachaOffers[Offer], item.Offer);
        Assert.True(item.IsUnlockedFor(player) && item.Store is null);
        Assert.Equal(Shops.GemCounter, StoreInventoryItem.ForOffer(data, "lost_gem")!.StoreId);
        Assert.Null(StoreInventoryItem.ForOffer(data, "no such offer"));
    }
}
