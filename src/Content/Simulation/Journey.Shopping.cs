using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>
/// What the simulated player buys. The shops restock after each day of play.
/// Random packs contain what they contain on average.
/// </summary>
internal sealed partial class Journey
{
    private static readonly DateTime FirstDay = new(2026, 1, 5, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>What the player earns and buys in a row of the table.</summary>
    private readonly List<string> _bought = [];

    private DateTime Today => FirstDay.AddDays(Math.Floor(_seconds / (60 * habits.MinutesPerDay)));

    /// <summary>
    /// Buys the most useful offers first, and of those the cheapest. One purchase takes at most half of the gold, and all of another
    /// currency.
    /// </summary>
    private void Shop()
    {
        Player.Stats!.Level = Rank - 1;
        if (Player.OffersUpdatedTimestamp < Today)
        {
            foreach (var purchases in new[] { Player.CardOffersPurchased, Player.GachaOffersPurchased })
                foreach (var id in purchases?.Keys.ToList() ?? [])
                    if (!(Data.CardOffers.GetValueOrDefault(id)?.DoesNotRestock ?? Data.GachaOffers[id].DoesNotRestock)) purchases!.Remove(id);
            Player.OffersUpdated(forceUpdate: true, Today);
        }
        while (FindOffer() is { } offer) Buy(offer);
    }

    private IOffer? FindOffer() =>
        Data.Stores.Values.Where(store => store.StoreIsAvailable(Player)).SelectMany(store => store.Items).Select(item => item.GetCurrentStep(Player))
        .Where(item => item?.IsUnlockedFor(Player) == true && (item.Card is not null || item.Gacha?.IsLootBox() == false)).Select(static item => item!.Offer!)
        .Where(offer => offer.GetAvailableInventory(Player) > 0 && offer.IapProductId.Length == 0
            && offer.CurrencyCost * (offer.CurrencyId == Currencies.Gold ? 2 : 1) <= Amount(offer.CurrencyId))
        .Select(offer => (Offer: offer, Use: UseOf(offer))).Where(static choice => choice.Use > 0)
        .OrderByDescending(static choice => choice.Use).ThenBy(static choice => choice.Offer.CurrencyCost).FirstOrDefault().Offer;

    /// <summary>Heroes, relics and cordials make the team stronger at once. The simulation has no use for stamina, raids or the subscription.</summary>
    private static int UseOf(IOffer offer) =>
        offer is not CardOffer card || card.ProductType is LootItemType.Hero or LootItemType.Relic
            || card.ProductId.StartsWith("potion", StringComparison.Ordinal) ? 2
        : card.ProductId is Currencies.Stamina or Currencies.RaidTickets or Currencies.Applause or Currencies.Masks ? 0 : 1;

    private void Buy(IOffer offer)
    {
        Add(offer.CurrencyId, -offer.CurrencyCost);
        if (offer is CardOffer card)
        {
            Count(Player.CardOffersPurchased ??= [], card.CardOfferId);
            Grant(Reward.FromConfig(card.ProductType, card.ProductId, card.ProductAmount));
            return;
        }
        var pack = (GachaOffer)offer;
        Count(Player.GachaOffersPurchased ??= [], pack.GachaOfferId);
        foreach (var (table, spins) in pack.GachaPackIds.Zip(pack.GachaPackSpins))
        {
            var entries = _book.Rules.LootTables[table].Entries;
            foreach (var entry in entries)
            {
                var share = spins * (double)entry.Weight / entries.Sum(other => other.Weight);
                if (entry.Reward.Type is LootItemType.Hero or LootItemType.Relic)
                {
                    if (Whole($"{table} {entry.Reward.Id}", share) > 0) Grant(entry.Reward);
                }
                else if (Whole(entry.Reward.Id, share * entry.Reward.Amount) is > 0 and var amount) Grant(new(entry.Reward.Id, entry.Reward.Type, amount));
            }
        }

        void Count(OrderedMap<string, int> purchases, string id)
        {
            purchases[id] = purchases.GetValueOrDefault(id) + 1;
            _bought.Add(id);
        }
    }

    private sealed class Calendar(Journey journey) : DataContext
    {
        public override DateTime Now => journey.Today;
    }
}
