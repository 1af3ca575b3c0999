using QV.Profile;

namespace QV.Config;

/// <summary>Sells an inbox campaign. Players can have each campaign once at a time.</summary>
public partial class InboxCampaignOffer : IConfigSetup, IOffer
{
    private Data _data = null!;

    public bool IsIAP => !string.IsNullOrEmpty(IapProductId);

    public int AvailableInventory => GetAvailableInventory(_data.LivePlayer);

    public int AffordableInventory => GetAffordableInventory(_data.LivePlayer);

    OfferType IOffer.Kind => OfferType.InboxCampaign;
    string IOffer.Id => OfferId;
    string? IOffer.NextOfferId => null;
    bool IOffer.DoesNotRestock => true;

    public void Setup(Data data) => _data = data;

    /// <summary>Whether the player has the campaign, with claims left.</summary>
    public bool PlayerOwnsOffer(Player player) =>
        player.InboxCampaignClaims?.ContainsKey(InboxCampaignId) == true && !_data.InboxCampaigns[InboxCampaignId].IsFinished(player);

    public int GetAvailableInventory(Player player) => PlayerOwnsOffer(player) ? 0 : 1;

    public int GetAffordableInventory(Player player)
    {
        var available = GetAvailableInventory(player);
        return IsIAP ? available : OfferStock.Affordable(available, player, CurrencyId, CurrencyCost);
    }
}
