namespace QV.Config;

public partial class CardOffer : IConfigSetup
{
    private Data _data = null!;

    public bool IsIAP => !string.IsNullOrEmpty(IapProductId);

    /// <summary>How often the one who plays can still buy it.</summary>
    public int AvailableInventory => MaxInventory <= 0 ? int.MaxValue
        : Math.Max(0, MaxInventory - (_data.Circumstances.Player?.CardOffersPurchased?.GetValueOrDefault(CardOfferId) ?? 0));

    /// <summary>It, or the next of those that follow each other as they are sold out. Null when all are.</summary>
    public CardOffer? FirstValidStepUpCardOffer
    {
        get
        {
            var seen = new HashSet<string>();
            for (var offer = this; offer is not null && seen.Add(offer.CardOfferId); offer = _data.CardOffers.GetValueOrDefault(offer.UnlockCardOfferId))
                if (offer.AvailableInventory > 0) return offer;
            return null;
        }
    }

    public void Setup(Data data) => _data = data;
}
