using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows an offer, in a store or on another screen, and sells it. Its parts are optional, since tiles differ.</summary>
public sealed class StoreOfferView : Component, IStaticLocalizer
{
    private static readonly LocalizedString ClaimedFormat = LocalizedString.CreateString("{0} of {1} claimed");

    /// <summary>A pass doesn't pay for nights on which the player didn't come.</summary>
    private static readonly LocalizedString NightsFormat = LocalizedString.CreateString("{0} of {1} nights {0:plural(is/are)} over");

    private bool _isOffSale;

    [Set] public Label? NameText { get; init; }
    [Set] public Label? DetailsText { get; init; }
    [Set] public Label? StockText { get; init; }

    /// <summary>How many of a thing there are. Empty for a single one, and if the name tells it.</summary>
    [Set] public Label? AmountText { get; init; }

    /// <summary>Hidden without a text.</summary>
    [Set] public SceneObject? StockSign { get; init; }

    [Set] public AsyncImage? Picture { get; init; }

    /// <summary>The portrait of a hero or a skin, instead of the picture.</summary>
    [Set] public AsyncImage? HeroPicture { get; init; }

    /// <summary>The ribbon of a pack, in the pack's colour. Hidden without a text.</summary>
    [Set] public Image? Banner { get; init; }

    [Set] public Label? BannerText { get; init; }

    /// <summary>Shown behind packs that the store highlights.</summary>
    [Set] public SceneObject? Glow { get; init; }

    [Set] public SceneObject? SoldOutSign { get; init; }
    [Set] public SceneObject? VipSign { get; init; }

    /// <summary>Opens the details of the reward.</summary>
    [Set] public DarkenButton? InspectButton { get; init; }

    [Set] public SceneObject? InspectSign { get; init; }
    [Set] public OfferBuyButton? BuyButton { get; init; }

    /// <summary>Replaces the buy button when the item is sold out and the store can restock it. Without it, the buy button does both.</summary>
    [Set] public DarkenButton? RestockButton { get; init; }

    /// <summary>Counts down to the beginning or the end of the item's event.</summary>
    [Set] public CountdownTimerDisplay? EndTimer { get; init; }

    [Set] public SceneObject? EndSign { get; init; }

    public StoreInventoryItem? Item { get; private set; }

    /// <param name="item">Null if the offer isn't on sale; then the view is hidden.</param>
    public void Setup(StoreInventoryItem? item, StoreView? storeView = null)
    {
        Item = item;
        // Only shows what it has hidden itself, since a condition of the template can also hide the object.
        if (item is null || _isOffSale) Object.Active = item is not null;
        _isOffSale = item is null;
        if (item is null) return;
        var (appearance, stock) = (OfferLook.Of(item.Offer), item.AvailableInventory);
        var mayRestock = storeView.IsAlive() && StoreView.MayRestock(item);
        var name = OfferLook.NameOf(item.Offer, item);
        Write(NameText, name);
        var progress = ProgressOf(item);
        Write(DetailsText, item.Offer is GemPassOffer pass ? ProgressText(pass.StoreProduct)
            : progress is var (claimed, total) ? ClaimedFormat.Format(claimed, total) : appearance.Details);
        var reward = GenericCardId.Parse(appearance.RewardKey);
        var amount =
            reward is { Amount: > 1, Kind: not (LootItemType.Hero or LootItemType.Relic or LootItemType.Skin) } ? Util.Format("x{0:+}", reward.Amount) : "";
        Write(AmountText, name.EndsWith($" {amount}", StringComparison.Ordinal) ? "" : amount);
        var sign = progress is var (done, all) ? Util.Format("{0}/{1}", done, all) : stock == 0 ? "" : StockTextOf(item, stock);
        Write(StockText, sign);
        Show(StockSign, sign != "");
        Show(SoldOutSign, stock == 0 && item.Offer is (CardOffer or GachaOffer));
        Show(VipSign, item.GetIsVipExclusive());
        ShowBanner(item.Gacha);
        Show(Glow, item.Gacha is { Glow: true });
        appearance.ShowPicture(Picture, HeroPicture);
        ShowEnd(item);
        foreach (var element in Object.GetAllBelow<GachaCardElement>(inactiveToo: true)) element.Setup(item.Gacha);
        SetupInspection(item, appearance);
        if (BuyButton.IsAlive())
        {
            BuyButton.Object.Active = !mayRestock || !RestockButton.IsAlive();
            BuyButton.Setup(item, storeView);
        }
        if (RestockButton.IsAlive())
        {
            RestockButton.Object.Active = mayRestock;
            RestockButton.Setup(_ => storeView!.ShowRestockUI(), null, "Restock");
        }
    }

    /// <summary>Plays the sound of what was bought, and lets a currency fly to its counter.</summary>
    public void PlayPurchase()
    {
        if (Item is not { Offer: CardOffer or GemOffer or GemPassOffer }) return;
        var reward = GenericCardId.Parse(OfferLook.Of(Item.Offer).RewardKey);
        LootUtils.PlayArrival(reward.Kind, reward.Id);
        // Some tiles have a picture of their own.
        if (reward.Kind == LootItemType.Currency
            && Object.GetAllBelow<Image>().Find(static image => image.KeepAspect && image.Picture is not null) is { } picture)
            PurchaseFlight.Play(picture, reward.Id);
    }

    /// <summary>Returns what is left. For packs, this is how many the player's honour pays for, since it is earned rather than bought.</summary>
    private static string StockTextOf(StoreInventoryItem item, int stock) => stock switch
    {
        _ when item.Offer is GachaOffer { CurrencyCost: > 0 } pack && pack.CurrencyId == ConfigManager.Data.Settings.HonorPointsCurrencyId
            && pack.GetAffordableInventory(ProfileManager.Player) is > 0 and var affordable =>
            Util.Format("({0:N0})", affordable),
        _ when item.Offer is not CardOffer => "",
        int.MaxValue => $"{LocalizedStoreStrings.STORE_INVENTORY_UNLIMITED}",
        _ => LocalizedStoreStrings.STORE_INVENTORY_REMAIN_FORMAT.Format(stock),
    };

    /// <summary>Returns how far a campaign or a pass is that the player has. Null if there is none, or if it never ends.</summary>
    private static (int Done, int Total)? ProgressOf(StoreInventoryItem item) => item.Offer switch
    {
        InboxCampaignOffer offer when offer.PlayerOwnsOffer(ProfileManager.Player)
            && ConfigManager.Data.InboxCampaigns[offer.InboxCampaignId] is { TotalClaims: > 0 } campaign =>
            (ProfileManager.Player.InboxCampaignClaims![offer.InboxCampaignId].GetClaimIndex(), campaign.TotalClaims),
        GemPassOffer pass => ProgressOf(pass.StoreProduct),
        _ => null,
    };

    private static (int Done, int Total)? ProgressOf(StoreProduct product) =>
        RecurringProductUtil.IsProductActive(product.StoreProductId) && RecurringProductUtil.GetPurchasedRecurringProduct(product.StoreProductId) is { } owned
            ? (product.RecurringCount - RecurringProductUtil.GetEstimatedRemainingClaims(owned), product.RecurringCount) : null;

    /// <summary>Returns how far a pass is, or what it pays if the player doesn't have it.</summary>
    public static string ProgressText(StoreProduct product) =>
        ProgressOf(product) is var (over, total) ? NightsFormat.Format(over, total) : $"{product.Details}";

    private static void Write(Label? label, string text)
    {
        if (label.IsAlive()) label.Text = text;
    }

    private static void Show(SceneObject? sign, bool isShown)
    {
        if (sign.IsAlive()) sign.Active = isShown;
    }

    private void ShowBanner(GachaOffer? pack)
    {
        if (!Banner.IsAlive()) return;
        var text = $"{pack?.BannerText}";
        Banner.Object.Active = text != "";
        if (text == "") return;
        Write(BannerText, text);
        Banner.Color = Util.StringToColor(pack!.BannerColorHex);
    }

    private void ShowEnd(StoreInventoryItem item)
    {
        var info = item.FindEventPhase();
        Show(EndSign, info is not null);
        if (info is not null && EndTimer.IsAlive()) GachaEventTimer.Show(EndTimer, info.Phase, info.EndTime);
    }

    private void SetupInspection(StoreInventoryItem item, OfferLook appearance)
    {
        var hasDetails = item.Offer switch
        {
            GachaOffer => !item.InlinePurchase,
            InboxCampaignOffer campaign => campaign.BuySceneId is { Length: > 0 },
            _ => CardUtil.DetailsOf(appearance.RewardKey) is not null,
        };
        Show(InspectSign, hasDetails);
        if (!InspectButton.IsAlive()) return;
        InspectButton.Reset();
        InspectButton.Setup(hasDetails ? _ => Inspect(item, appearance) : null, null, item.OfferId);
    }

    private static void Inspect(StoreInventoryItem item, OfferLook appearance)
    {
        if (item.Offer is GachaOffer gacha) OffersManager.Instance.OpenPack(gacha, item);
        else if (item.Offer is InboxCampaignOffer campaign) OffersManager.OpenCampaign(campaign);
        else if (CardUtil.DetailsOf(appearance.RewardKey) is { } details)
        {
            if (details is SkinDetailsModel skin)
                (skin.ContextType, skin.StoreTitle) = (SkinDetailsModel.SkinContext.Store, item.Store is { } store ? $"{store.Display}" : appearance.Name);
            CardUtil.Open(details);
        }
    }
}
