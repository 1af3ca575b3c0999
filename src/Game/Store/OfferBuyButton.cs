using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the price of an offer, and buys it. The button itself is beside it.</summary>
public sealed class OfferBuyButton : Component, IStaticLocalizer
{
    private static readonly LocalizedString Free = LocalizedString.CreateString("FREE");
    private static readonly LocalizedString SoldOut = LocalizedString.CreateString("SOLD OUT");
    private static readonly LocalizedString Claim = LocalizedString.CreateString("CLAIM");
    private static readonly LocalizedString Soon = LocalizedString.CreateString("SOON");
    private static readonly LocalizedString Expired = LocalizedString.CreateString("EXPIRED");
    private static readonly LocalizedString Watch = LocalizedString.CreateString("WATCH");
    private static readonly LocalizedString Owned = LocalizedString.CreateString("ACTIVE");

    /// <summary>Stands for a price until the platform's store has reported it.</summary>
    private const string UnknownPrice = "...";

    /// <summary>The product of the platform's store, if the button sells one.</summary>
    private string? _vendorProductId;

    /// <summary>Whether the offer can't be bought, whatever its price is.</summary>
    private bool _isClosed;

    [Set] public required Label PriceText { get; init; }
    [Set] public required AsyncImage CurrencyImage { get; init; }

    /// <summary>Shown before a price, unless it is empty.</summary>
    [Set] public required Label Caption { get; init; }

    /// <summary>Whether a purchase closes the screen.</summary>
    public bool LeavesScreen { get; set; }

    private DarkenButton Button => Object.Need<DarkenButton>();

    public void Setup(StoreInventoryItem item, StoreView? storeView) => Setup(item.Offer, item, storeView);

    /// <param name="offer">Null if nothing is on sale.</param>
    /// <param name="item">The place in a store, if it has one.</param>
    public void Setup(IOffer? offer, StoreInventoryItem? item = null, StoreView? storeView = null)
    {
        var player = ProfileManager.Player;
        var (isIap, isOut) = (offer?.IapProductId.Length > 0, offer is null || offer.GetAvailableInventory(player) <= 0);
        // Packs show a price of 0 too.
        var isPriced = !isIap && !isOut && (offer!.CurrencyCost > 0 || (offer is GachaOffer && item is not { IncentivizedAd: true }));
        _vendorProductId = isIap && !isOut ? ConfigManager.Data.IapProducts.GetValueOrDefault(offer!.IapProductId)?.VendorProductId : null;
        PriceText.Text = isOut ? $"{ReasonOf(offer, player)}"
            : isIap ? ""
            : isPriced ? Util.Format("{0:N0}", offer!.CurrencyCost)
            : item is { IncentivizedAd: true } ? $"{Watch}" : $"{Free}";
        var isDue = offer switch
        {
            InboxCampaignOffer sold =>
                sold.PlayerOwnsOffer(player) && ConfigManager.Data.InboxCampaigns[sold.InboxCampaignId].CanClaim(ConfigManager.Data, player),
            GemPassOffer pass => RecurringProductUtil.IsProductClaimable(pass.StoreProductId),
            _ => false,
        };
        if (isDue) PriceText.Text = $"{Claim}";
        CurrencyImage.Object.Active = isPriced;
        Caption.Object.Active = (isPriced || (isIap && !isOut)) && Caption.Text != "";
        CurrencyImage.Setup(isPriced ? ConfigManager.Data.Currencies.GetValueOrDefault(offer!.CurrencyId)?.Asset : null);
        var mayRestock = item is not null && storeView.IsAlive() && StoreView.MayRestock(item);
        Button.Disabled = _isClosed = (isOut && !isDue && !mayRestock) || offer is GachaOffer box && box.IsLootBox() && !box.IsLootBoxSupplySufficient();
        if (!isOut && FindClosedPhase(offer!, item?.Gate2) is { } phase)
        {
            (PriceText.Text, Button.Disabled, _vendorProductId) = ($"{(phase == EventPhase.Preview ? Soon : Expired)}", true, null);
            CurrencyImage.Object.Active = Caption.Object.Active = false;
        }
        Button.Setup(_ => Press(offer!, item, storeView), null, offer?.Id);
        ShowPrice();
    }

    /// <summary>Disables the button until the next <see cref="Setup(IOffer, StoreInventoryItem, StoreView)"/>.</summary>
    public void Close() => Button.Disabled = _isClosed = true;

    protected override void OnEnabled()
    {
        StoreManager.Instance.PricesChanged += ShowPrice;
        ShowPrice();
    }

    protected override void OnDisabled() => StoreManager.Instance.PricesChanged -= ShowPrice;

    /// <summary>Shows the price of the platform's store. The button is disabled until there is one.</summary>
    private void ShowPrice()
    {
        if (_vendorProductId is not { } product) return;
        var store = StoreManager.Instance;
        PriceText.Text = store.GetVendorProductPrice(product) is null ? UnknownPrice : store.PriceDisplayForVendorProductId(product);
        Button.Disabled = _isClosed || !store.PriceDisplayAvailable(product);
    }

    /// <summary>Returns why an offer can't be bought.</summary>
    private static LocalizedString ReasonOf(IOffer? offer, Profile.Player player) => offer switch
    {
        InboxCampaignOffer or GemPassOffer or SubscriptionOffer => Owned,
        // The player has drawn enough for this week.
        GachaOffer pack when player.InGuild && pack.IsGuildLootBox() && pack.IsLootBoxLocked() => Soon,
        _ => SoldOut,
    };

    /// <summary>Returns the phase of the offer's event if it is shown before or after the sale. Null if it is sold now.</summary>
    private static EventPhase? FindClosedPhase(IOffer offer, Gate2? itemGate)
    {
        foreach (var gate in new[] { itemGate, offer.Gate2 })
        {
            if (gate is null) continue;
            // Between two repetitions of its event, a pack is only seen on a page that was opened earlier. But a store can also list it
            // without the event that its condition names.
            var phase = ConfigManager.Data.GetEventInfo(gate, unionPhases: false)?.Phase
                ?? (gate == itemGate && Gate2Helpers.ShouldShow(gate) ? EventPhase.NonEvent : EventPhase.Recap);
            // After an event, packs can only be looked at. What is left of its other goods is still sold.
            if (phase == EventPhase.Preview || (phase == EventPhase.Recap && offer is GachaOffer)) return phase;
        }
        return null;
    }

    private void Press(IOffer offer, StoreInventoryItem? item, StoreView? storeView)
    {
        if (storeView.IsAlive() && item is not null && StoreView.MayRestock(item)) storeView.ShowRestockUI();
        else if (offer is InboxCampaignOffer campaign && campaign.PlayerOwnsOffer(ProfileManager.Player)) OffersManager.Instance.Claim(campaign, item);
        else if (offer is GemPassOffer pass && RecurringProductUtil.IsProductActive(pass.StoreProductId)) OffersManager.Instance.Claim(pass, item);
        else if (offer is InboxCampaignOffer { BuySceneId: { Length: > 0 } } sold && storeView.IsAlive()) OffersManager.OpenCampaign(sold);
        // In a store, packs show their details first. That screen has no item.
        else if (offer is GachaOffer gacha && item is { InlinePurchase: false }) OffersManager.Instance.OpenPack(gacha, item);
        else OffersManager.Instance.Buy(offer, item, this, LeavesScreen);
    }
}
