using QV.Profile;

namespace QV.Config;

/// <summary>Sells one reward. Members without a player refer to the signed-in one, and exist only on the client.</summary>
public partial class CardOffer : IConfigSetup, IOffer
{
    private Data _data = null!;

    /// <summary>Shared with the steps that are created at run time.</summary>
    public OfferStock Stock { get; private set; } = new();

    public bool IsIAP => !string.IsNullOrEmpty(IapProductId);

    public bool CanBeRestocked => Stock.CanBeRestocked;

    public bool HasBeenRestocked => Stock.HasBeenRestocked(_data.LivePlayer);

    public int AvailableInventory => GetAvailableInventory(_data.LivePlayer);

    public int AffordableInventory => GetAffordableInventory(_data.LivePlayer);

    /// <summary>This offer, or the first of the following ones that isn't sold out. Null if all are.</summary>
    public CardOffer? FirstValidStepUpCardOffer => GetFirstStepUpCardOffer(this);

    OfferType IOffer.Kind => OfferType.Card;
    string IOffer.Id => CardOfferId;
    string? IOffer.NextOfferId => UnlockCardOfferId;

    public void Setup(Data data) => (_data, Stock) = (data, new());

    public void AddStoreMembership(Data data, Store store) => Stock.AddStore(store, restocks: !DoesNotRestock);

    public bool IsMemberOfStore(Store store) => Stock.IsMemberOf(store);

    public CardOffer? GetFirstStepUpCardOffer(CardOffer? offer) => OfferStock.FirstValidStep(offer, _data.CardOffers, _data.LivePlayer);

    public int GetAvailableInventory(Player player) => Stock.Available(MaxInventory, player, player.CardOffersPurchased, CardOfferId);

    public int GetAffordableInventory(Player player)
    {
        var available = GetAvailableInventory(player);
        return IsIAP ? available : OfferStock.Affordable(available, player, CurrencyId, CurrencyCost);
    }
}
