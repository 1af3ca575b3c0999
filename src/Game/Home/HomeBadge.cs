using QV.Config;

namespace QV;

/// <summary>Computes the badge of the main menu tab: whether a shop has a free gift or an offer that the player hasn't seen.</summary>
public static class HomeBadge
{
    /// <summary>An offer that is in several shops counts once.</summary>
    public static bool HasClaimable()
    {
        var (data, seenOffers) = (ConfigManager.Data, new HashSet<string>());
        if (InboxCampaign.CountClaimable(data, ProfileManager.Player, BadgeType.Store) > 0) return true;
        foreach (var id in data.MainMenuBadgingCriteria?.StoreIds ?? [])
        {
            if (!data.Stores.TryGetValue(id, out var store) || Gate2Helpers.ShouldHide(store.Gate2)) continue;
            foreach (var item in data.StoreInventories.GetValueOrDefault(id) ?? [])
                if (!seenOffers.Contains(item.OfferId) && Gate2Helpers.ShouldShow(item.Gate2) && seenOffers.Add(item.OfferId) && IsNew(data, item, seenOffers))
                    return true;
        }
        return false;
    }

    private static bool IsNew(Data data, StoreInventoryItem item, HashSet<string> seenOffers)
    {
        if (item.OfferType == OfferType.Card)
            return data.CardOffers.TryGetValue(item.OfferId, out var card) && card.BadgeType == BadgeType.Store && IsUnseen(item.OfferId, card.Gate2);
        if (item.OfferType != OfferType.Gacha || !data.GachaOffers.TryGetValue(item.OfferId, out var gacha)) return false;
        if (gacha.BadgeType == BadgeType.Store && IsUnseen(item.OfferId, gacha.Gate2)) return true;
        // A linked offer with its own badge in a shop is counted there, so it is skipped here.
        return gacha.LinkedGachaOfferId is { Length: > 0 } linkedId && seenOffers.Add(linkedId)
            && data.GachaOffers.TryGetValue(linkedId, out var linked) && linked.BadgeType != BadgeType.Store && IsUnseen(linkedId, linked.Gate2);
    }

    private static bool IsUnseen(string offerId, Gate2? gate) =>
        Gate2Helpers.ShouldShow(gate) && ProfileManager.Player.SeenOfferIds?.Contains(offerId) != true;
}
