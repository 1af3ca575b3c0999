using QV.Config;

namespace QV.Content;

/// <summary>All offers. New ones show a badge on the home tab until the player has seen them.</summary>
public sealed class Shops : Chapter
{
    public const string Sunrise = "sunrise", Jar = "jar_of_prisms", Trunk = "sunrise_trunk", MoreStamina = "more_stamina", MoreTickets = "more_tickets";

    /// <summary>The trunks for new players, who open one of them. Each has one hero.</summary>
    public static readonly (string Offer, string Hero)[] FirstTrunks = [("first_fire", "r1_fire_seer"), ("first_earth", "r2_earth_warden"), ("first_water", "r2_water_warden")];

    public override void Write()
    {
        Refill(MoreStamina, "A second wind", Currencies.Stamina, amount: 30, gems: 20);
        Refill(MoreTickets, "A strip of tickets", Currencies.RaidTickets, amount: 5, gems: 25);
        Data.Stores[Sunrise] = Members.Complete(new Store { StoreId = Sunrise, CurrencyIds = [Currencies.Gold, Currencies.Gems], Display = Text("The Sunrise Trunk") });
        Data.StoreInventories[Sunrise] = [];
        Data.CardOffers[Jar] = Members.Complete(new CardOffer
        {
            CardOfferId = Jar, Name = Text("Jar of Prisms"), Description = Text("Half as many again as anywhere else."), BadgeType = BadgeType.Store,
            CurrencyId = Currencies.Gold, CurrencyCost = 9000, MaxInventory = 1, ProductType = LootItemType.Currency, ProductId = Currencies.Gems, ProductAmount = 45,
        });
        Sell(OfferType.Card, Jar);
        TrunkOf(Trunk, "The Sunrise Trunk", "At dawn it hums.", gems: 30).BadgeType = BadgeType.Store;
        Sell(OfferType.Gacha, Trunk);
        foreach (var (offer, _) in FirstTrunks) TrunkOf(offer, "A first companion", "Somebody is knocking from the inside.", gems: 0);
        Data.TutorialOverrides.TutorialGachaOfferIds = [.. FirstTrunks.Select(trunk => trunk.Offer)];
    }

    /// <summary>Adds an offer that is shown when the player can't pay for a mission.</summary>
    private void Refill(string id, string name, string currency, int amount, int gems) => Data.CardOffers[id] = Members.Complete(new CardOffer
    {
        CardOfferId = id, Name = Text(name), BadgeType = BadgeType.Nothing, CurrencyId = Currencies.Gems, CurrencyCost = gems,
        ProductType = LootItemType.Currency, ProductId = currency, ProductAmount = amount,
    });

    private GachaOffer TrunkOf(string id, string name, string description, int gems) => Data.GachaOffers[id] = Members.Complete(new GachaOffer
    {
        GachaOfferId = id, Name = Text(name), Description = Text(description), DisplayOrder = Data.GachaOffers.Count, BadgeType = BadgeType.Nothing,
        CurrencyId = gems > 0 ? Currencies.Gems : "", CurrencyCost = gems, MaxSpins = 1, MaxBatch = 1,
    });

    private void Sell(OfferType type, string offer)
    {
        var shelf = Data.StoreInventories[Sunrise];
        shelf.Add(Members.Complete(new StoreInventoryItem { StoreId = Sunrise, OfferType = type, OfferId = offer, DisplayOrder = shelf.Count }));
    }
}
