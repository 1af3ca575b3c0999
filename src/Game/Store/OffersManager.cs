using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Buys offers for currencies of the game, and explains what is missing if the player can't pay. A purchase continues when its
/// screen has closed.
/// </summary>
public sealed class OffersManager : Singleton<OffersManager>, IStaticLocalizer
{
    private static readonly LocalizedString OFFERS_NOTAFFORD_TITLE = LocalizedString.Create("OFFERS_NOTAFFORD_TITLE", "NEED MORE {0}");
    private static readonly LocalizedString OFFERS_NOTAFFORD_BODY =
        LocalizedString.Create("OFFERS_NOTAFFORD_BODY", "Offer costs {0}, your current balance is {1}.");
    private static readonly LocalizedString OFFERS_BUYCARD_MODAL_TITLE = LocalizedString.Create("OFFERS_BUYCARD_MODAL_TITLE", "SUCCESS");
    private static readonly LocalizedString OFFERS_BUYCARD_MODAL_SINGULAR_BODY_FORMAT =
        LocalizedString.Create("OFFERS_BUYCARD_MODAL_SINGULAR_BODY_FORMAT", "Thank you for purchasing {0}. This card has been added to your inventory.");
    private static readonly LocalizedString OFFERS_BUYCARD_MODAL_CONFIRM = LocalizedString.Create("OFFERS_BUYCARD_MODAL_CONFIRM", "OK");
    private static readonly LocalizedString ConfirmBody = LocalizedString.CreateString("Buy {0} for {1} {2}?");
    private static readonly LocalizedString ConfirmMoneyBody = LocalizedString.CreateString("Buy {0} for {1}?");
    private static readonly LocalizedString FullTitle = LocalizedString.CreateString("FULL SHELVES");
    private static readonly LocalizedString FullBody = LocalizedString.CreateString("Nothing is missing in {0}. Keep your {1} for another day.");
    private static readonly LocalizedString Buying = LocalizedString.CreateString("BUY");
    private static readonly LocalizedString NoLongerOnSale =
        LocalizedString.CreateString("Somebody has moved the shelves: this offer has changed. Please look again.");
    private static readonly LocalizedString UnlocksAtRank = LocalizedString.CreateString("UNLOCKS AT RANK {0}");
    private static readonly LocalizedString SeatTakenTitle = LocalizedString.CreateString("This seat is taken");
    private static readonly LocalizedString SeatTaken = LocalizedString.CreateString("Somebody else on this computer has the ticket.");
    private static readonly LocalizedString OfferChanged = LocalizedString.CreateString("OFFER CHANGED");

    /// <summary>The kind of all purchases of store products, in analytics.</summary>
    private const string ProductPurchase = "Gems";

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player;
    private static string OkText => $"{LocalizedButtonStrings.OK_UPPERCASE}";

    /// <summary>
    /// Raised with the id of a store after the player has bought, claimed or restocked something there, or has tried. The offer is null if the player
    /// has got none.
    /// </summary>
    public event Action<string, IOffer?>? ShelfChanged;

    /// <summary>Opens the details of a pack, unless it is reserved for subscribers.</summary>
    public void OpenPack(GachaOffer offer, StoreInventoryItem? item)
    {
        if (ExplainIfLocked(offer, item)) return;
        LogNavigation($"{Scene.GachaDetails}", offer.GachaOfferId);
        var details = new GachaDetailsSceneModel(offer.GachaOfferId);
        if (Screen is { } shop) details.SetOrigin(shop.Scene, shop.AnalyticsDetails);
        ModalManager.Instance.ClearAllDismissibleModals();
        SceneManager.Instance.PushScene(details);
    }

    /// <summary>Opens the screen on which a campaign is sold.</summary>
    public static void OpenCampaign(InboxCampaignOffer offer)
    {
        LogNavigation($"{Scene.DownloadableScene}", offer.BuySceneId!);
        CardUtil.Open(NavigationUtil.Need($"DownloadableScene/{offer.BuySceneId}"));
    }

    /// <summary>Buys an offer, after a confirmation if the offer requires one. If the player can't buy it, explains why.</summary>
    /// <param name="item">The place in a store, if it has one. Sheets with such items stay open for further purchases.</param>
    /// <param name="button">The pressed button. If it is in a message, the message closes after the purchase.</param>
    /// <param name="leavesScreen">Whether the screen closes after the purchase.</param>
    /// <param name="thanks">Whether to show every card that was bought, also those whose offers don't ask for it.</param>
    public void Buy(IOffer offer, StoreInventoryItem? item = null, Component? button = null, bool leavesScreen = false, bool thanks = false)
    {
        if (!CanBuy(offer, item)) return;
        // A notice about the subscription follows, so its sheet closes too.
        var message = item is null || offer is SubscriptionOffer ? button?.Object.GetAbove<IModalController>()?.SceneModel : null;
        StartRoutine(ConfirmAndBuy(offer, item, [message, leavesScreen ? SceneManager.Instance.CurrentSceneModel : null], thanks));
    }

    private IEnumerator ConfirmAndBuy(IOffer offer, StoreInventoryItem? item, SceneModel?[] left, bool thanks)
    {
        LogNavigation(offer is GachaOffer ? $"{Scene.GachaResults}" : "BuyCard", offer.Id);
        if (offer is CardOffer { DisplayPrePurchaseDialog: true } card && (card.IsIAP || card.CurrencyCost > 0))
        {
            var (name, cost) = (OfferLook.NameOf(offer, item), offer.CurrencyCost);
            var body = card.IsIAP
                ? ConfirmMoneyBody.Format(name, StoreManager.Instance.PriceDisplayForVendorProductId(Data.IapProducts[card.IapProductId].VendorProductId))
                : ConfirmBody.Format(name, Util.Format("{0:N0}", cost), Data.Currencies.GetValueOrDefault(offer.CurrencyId)?.NameOf(cost) ?? "");
            var question = AlertViewModalModel.Ask(
                $"{LocalizedStoreStrings.STORE_CONFIRMATION_MODAL_TITLE}", body, $"{LocalizedButtonStrings.CANCEL_UPPERCASE}", $"{Buying}");
            yield return question;
            // The offer may have ended since the question.
            if (!question.Value || !CanBuy(offer, item)) yield break;
        }
        yield return PerformBuy(offer, item, left, thanks);
    }

    /// <summary>Returns whether the player can buy an offer now, and explains why not.</summary>
    private bool CanBuy(IOffer offer, StoreInventoryItem? item)
    {
        if (offer.GetAvailableInventory(Player) <= 0 || ExplainIfLocked(offer, item)) return false;
        if (offer.GetAffordableInventory(Player) <= 0) ShowNotAffordableUI(offer, item);
        else if (StoreProductOf(offer) is null && offer.IapProductId.Length == 0 && !IsSoldAsSeen(offer)) ShowOfferChanged();
        else return true;
        return false;
    }

    /// <summary>
    /// Whether an offer is still sold, for the price that the player has seen. A new release may have come since the screen was opened.
    /// </summary>
    private static bool IsSoldAsSeen(IOffer offer) => Data.IsSold(offer, Player)
        && Data.FindOffer(offer.Kind, offer.Id) is { } current && (current.CurrencyId, current.CurrencyCost) == (offer.CurrencyId, offer.CurrencyCost);

    /// <inheritdoc cref="IsSoldAsSeen(IOffer)"/>
    private static bool IsSoldAsSeen(Store store) => Data.Stores.GetValueOrDefault(store.StoreId) is { } current && current.StoreIsAvailable(Player)
        && (current.RestockCurrencyId, current.RestockCurrencyAmount) == (store.RestockCurrencyId, store.RestockCurrencyAmount);

    /// <summary>Opens the store for the missing currency, or shows how much is missing.</summary>
    public void ShowNotAffordableUI(IOffer offer, StoreInventoryItem? item = null)
    {
        var currency = offer.CurrencyId;
        var store = currency == Data.Settings.HardCurrencyId ? "Store/Gem" : currency == Data.Settings.StaminaCurrencyId ? "Store/Stamina" : null;
        if (store is not null && NavigationUtil.ModelForSceneLocation(store) is { } model)
        {
            LogNavigation($"{model.Scene}");
            // A message returns afterwards, so that the player can still buy its offer.
            if (Screen is not PopupMessageModalModel) ModalManager.Instance.ClearAllDismissibleModals();
            NavigationUtil.Open(model);
            return;
        }
        if (item is not null)
        {
            NotAffordableView.Open(item);
            return;
        }
        LogNavigation($"{Scene.AlertViewModal}", "InsufficientCurrency");
        AlertViewModalModel.Tell(OFFERS_NOTAFFORD_TITLE.Format(NameOf(currency).ToCapitals()),
            OFFERS_NOTAFFORD_BODY.Format(Util.Format("{0:N0}", offer.CurrencyCost), Util.Format("{0:N0}", Player.GetCurrency(currency)?.AmountNow ?? 0)),
            OkText);
    }

    /// <summary>Asks whether to restock a store for its price, and does so.</summary>
    public void PresentRestockModal(Store store)
    {
        if (store.VipExclusive && Player.VipInfo is not { IsStatusActive: true })
            ModalManager.Instance.PushModal(VipInfoModalModel.CreateExclusiveModel($"{store.Display}"));
        else if (!ExplainIfFull(store)) RestockView.Open(store).Then(this, _ =>
        {
            // The store may have restocked or closed since the question.
            if (!IsSoldAsSeen(store)) ShowOfferChanged();
            else if (ExplainIfFull(store)) ShelfChanged?.Invoke(store.StoreId, null);
            else if (PlayerUtils.Has(store.RestockCurrencyId, store.RestockCurrencyAmount)) StartRoutine(PerformRestock(store));
            else ShowNotAffordableUI(new CardOffer { CurrencyId = store.RestockCurrencyId, CurrencyCost = store.RestockCurrencyAmount });
        });
    }

    private static bool ExplainIfFull(Store store)
    {
        if (!store.IsFull(Player)) return false;
        AlertViewModalModel.Tell($"{FullTitle}", FullBody.Format($"{store.Display}", NameOf(store.RestockCurrencyId)), OkText);
        return true;
    }

    /// <summary>Tells the player if an offer requires the subscription, a level of it or a rank, or isn't sold now.</summary>
    /// <returns>Whether the player can't buy it.</returns>
    private static bool ExplainIfLocked(IOffer offer, StoreInventoryItem? item)
    {
        if (item?.IsUnlockedFor(Player) ?? Player.CanUse(offer.Gate2)) return false;
        var gates = new[] { item?.Store?.Gate2, item?.Gate2, offer.Gate2 }.OfType<Gate2>().ToList();
        var name = OfferLook.NameOf(offer, item);
        if (Player.VipInfo is not { IsStatusActive: true } && gates.Exists(static gate => gate.IsVipExclusive()))
        {
            LogNavigation($"{Scene.VipInfoModal}", offer.Id);
            ModalManager.Instance.PushModal(VipInfoModalModel.CreateExclusiveModel(name != "" ? name : $"{LocalizedStoreStrings.STORE_CURRENCIES_VIP_THIS}"));
        }
        else if (FindMissing(Player.GetVipLevelUnlockInfo) is > 0 and var level)
            ModalManager.Instance.PushModal(VipInfoModalModel.CreateLowLevelModel($"{level}"));
        else if (FindMissing(Player.GetRankUnlockInfo) is > 0 and var rank) AlertViewModalModel.Tell(UnlocksAtRank.Format(rank), name, OkText);
        else ShowOfferChanged();
        return true;

        int FindMissing(Func<Gate2, RankUnlockInfo> find) => gates.Select(find).Max(static info => info.RankUnlock == RankUnlock.Locked ? info.Unlock : 0);
    }

    /// <summary>Claims what a campaign that the player has bought pays today.</summary>
    public void Claim(InboxCampaignOffer offer, StoreInventoryItem? item) => StartRoutine(PerformClaim(offer, item));

    /// <summary>Claims the instalment of a pass that is due.</summary>
    public void Claim(GemPassOffer pass, StoreInventoryItem? item)
    {
        StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return ClaimInstalment(pass.StoreProduct);
            Report(item, pass);
        }
    }

    /// <summary>Claims the instalment of a product, if one is due.</summary>
    /// <param name="text">Shown while the player waits.</param>
    public static IEnumerator ClaimInstalment(StoreProduct product, string text = "")
    {
        if (!RecurringProductUtil.IsProductClaimable(product.StoreProductId)) yield break;
        // The claim changes the product.
        var owned = RecurringProductUtil.GetPurchasedRecurringProduct(product.StoreProductId)!;
        var index = RecurringProductUtil.GetEstimatedNextRecurringIndex(owned);
        yield return PurchaseFlight.Await(ThriftServer.Instance.Send(new ClaimPurchasedItemRequest(product.StoreProductId)).Blocking(text));
        Analytics.Instance.RecurringPassClaim(product, index, product.RecurringCount, owned.ProductInstanceId);
    }

    private IEnumerator PerformClaim(InboxCampaignOffer offer, StoreInventoryItem? item)
    {
        var response = ThriftServer.Instance.SendWithErrors(new ClaimInboxCampaignRequest(offer.InboxCampaignId));
        yield return response.Blocking();
        if (response.Payload is not { Rewards.Count: > 0 } answer) yield return ExplainRefusal(response.Error);
        else ModalManager.Instance.PushModal(new InboxCampaignClaimModalModel(offer.InboxCampaignId, null)
        {
            Rewards = answer.Rewards,
            HighlightRewards = answer.Highlights ?? []
        });
        Report(item, null);
    }

    /// <summary>Buys a card on a screen that has asked the player already. If it isn't sold any more, explains why.</summary>
    /// <param name="details">Describes the screen in analytics.</param>
    /// <param name="bought">Called after a successful purchase.</param>
    public IEnumerator BuyCard(CardOffer offer, Scene screen, string details, Action? bought = null)
    {
        if (!IsSoldAsSeen(offer))
        {
            ShowOfferChanged();
            yield break;
        }
        Analytics.Instance.NavigationButtonPress($"{screen}", details, "BuyCard", offer.CardOfferId);
        var result = BuyOffer(offer);
        yield return result.Blocking($"{LocalizedStoreStrings.STORE_CURRENCIES_PURCHASING}");
        if (result.Pack is null)
        {
            yield return ExplainRefusal(result.Error);
            yield break;
        }
        Analytics.Instance.PurchaseCardOffer(offer, Analytics.SerializedScreenDetails(screen, details));
        bought?.Invoke();
    }

    /// <summary>Starts the purchase of an offer, for money or for a currency of the game. Shows nothing.</summary>
    public OffersBuyResult BuyOffer(IOffer offer)
    {
        if (offer.IapProductId.Length > 0) return StoreManager.Instance.BuyIAPProduct(offer.IapProductId);
        var result = new OffersBuyResult();
        StartRoutine(PayWithCurrency(offer, result));
        return result;
    }

    private static IEnumerator PayWithCurrency(IOffer offer, OffersBuyResult result)
    {
        var product = StoreProductOf(offer);
        if (product is not null)
        {
            var sold = ThriftServer.Instance.SendWithErrors(new PurchaseItemRequest { CurrencyPayload = new(product.StoreProductId) });
            yield return sold;
            result.End(sold.Payload is { } granted
                ? new(offer.Kind) { Rewards = [.. granted.Rewards.Select(static reward => reward.AsPurchaseReward())] } : null, sold.Error);
        }
        else
        {
            var sold = ThriftServer.Instance.SendWithErrors(new PurchaseOfferRequest(offer.Id, offer.Kind));
            yield return sold;
            result.End(sold.Payload?.Pack, sold.Error);
        }
    }

    private static StoreProduct? StoreProductOf(IOffer offer) => offer switch
    {
        GemOffer gem => gem.StoreProduct,
        GemPassOffer pass => pass.StoreProduct,
        LegacyStoreProductOffer legacy => legacy.StoreProduct,
        _ => null,
    };

    /// <summary>Some offers are only sold to players who have watched a video.</summary>
    private IEnumerator PerformBuy(IOffer offer, StoreInventoryItem? item, SceneModel?[] left, bool thanks)
    {
        if (item is { IncentivizedAd: true })
        {
            var watched = AdVideoResult.NotShown;
            yield return AdManager.Instance.ShowAdVideo($"{Guid.NewGuid()}", result => watched = result, offer: offer as CardOffer);
            if (watched != AdVideoResult.Rewarded) yield break;
        }
        var (formerBox, hadVip, origin) = (BoxOf(offer), Player.VipInfo is { Active: true }, Origin);
        var result = BuyOffer(offer);
        if (item is { IncentivizedAd: true }) StartRoutine(NoteReward(result));
        if (offer is GachaOffer pack && GachaReveal.OpensAtOnce(pack))
        {
            Leave(left);
            GachaReveal.PushRevealSceneForGachaOffer(pack, result, formerBox, origin);
            yield break;
        }
        // While the platform's store asks for money, nothing else is waited for.
        yield return result.Blocking(offer.IapProductId.Length > 0 ? "" : $"{LocalizedStoreStrings.STORE_CURRENCIES_PURCHASING}");
        if (result.Pack is { } granted)
        {
            if (offer is SubscriptionOffer subscription) Analytics.Instance.PurchaseSubscriptionOffer(subscription, origin, hadVip);
            Leave(left);
            Report(item, offer);
            if (offer is GachaOffer paid)
            {
                GachaReveal.PushRevealSceneForGachaOffer(paid, result, formerBox, origin);
                yield break;
            }
            ShowPurchase(offer, granted, origin, thanks);
            if (!hadVip && Player.VipInfo is { Active: true }) ModalManager.Instance.PushInsertModal(VipInfoModalModel.CreateActivatedModel());
        }
        else
        {
            yield return ExplainFailure(offer, result.Error);
            Report(item, null);
        }
        SceneManager.Instance.ShowDueModalOrRefresh();
    }

    private static void Leave(SceneModel?[] left)
    {
        foreach (var model in left.OfType<SceneModel>()) NavigationUtil.Leave(model);
    }

    private void Report(StoreInventoryItem? item, IOffer? bought)
    {
        if (item is not null) ShelfChanged?.Invoke(item.StoreId, bought);
    }

    private static IEnumerator ExplainFailure(IOffer offer, Error? error)
    {
        if (offer is SubscriptionOffer && error is { ErrorReason: ErrorReason.IAP_ReceiptInvalid }) ExplainSharedReceipt();
        else if (offer is GachaOffer vault && vault.IsGuildLootBox()) ExplainVault(error);
        else if (offer.IapProductId.Length == 0) yield return ExplainRefusal(error);
        // The platform's store has explained its own failures, but not those of the server.
        else if (error is { ErrorReason: ErrorReason.RequestSpecific }) StoreManager.ExplainDelay();
    }

    private static IEnumerator NoteReward(OffersBuyResult result)
    {
        yield return result;
        if (result.Pack is not null) AdManager.Instance.RewardReceived();
    }

    /// <summary>The screen or modal on which the player buys.</summary>
    private static SceneModel? Screen => ModalManager.Instance.ModalController?.SceneModel ?? SceneManager.Instance.SceneController?.SceneModel;

    /// <summary>Where the purchase began, for analytics. For a pack, that is the screen that led to its page.</summary>
    private static string Origin => Screen switch
    {
        GachaDetailsSceneModel { Origin: not "" } page => page.Origin,
        { } model => Analytics.SerializedScreenDetails(model.Scene, model.AnalyticsDetails),
        null => "",
    };

    private static void LogNavigation(string toScreen, string toInfo = "")
    {
        if (Screen is { } model) Analytics.Instance.NavigationButtonPress($"{model.Scene}", model.AnalyticsDetails, toScreen, toInfo);
    }

    /// <summary>The subscription of this device's account belongs to another of its players.</summary>
    private static void ExplainSharedReceipt()
    {
        if (Data.VipSettings.SubscriptionMultiGamerPopup is { } id && Data.PopupMessages.ContainsKey(id))
            ModalManager.Instance.PushModal(new PopupMessageModalModel(id));
        else ErrorPopup.ShowAlertOne($"{SeatTakenTitle}", $"{SeatTaken}", OkText);
    }

    /// <summary>Other members of the guild may have emptied its loot box.</summary>
    private static void ExplainVault(Error? error)
    {
        var text = error is { ErrorReason: ErrorReason.LootBox_Unavailable } ? LocalizedStoreStrings.VAULT_NO_LONGER_AVAILABLE
            : LocalizedStoreStrings.VAULT_NOT_AVAILABLE;
        ErrorPopup.ShowAlertOne($"{LocalizedStoreStrings.VAULT}", $"{text}", OkText, static _ => PollingManager.Instance.ForcePollAll());
    }

    private static LootBoxInfo? BoxOf(IOffer offer) => Player.LootBoxes?.GetValueOrDefault((offer as GachaOffer)?.LootBoxId ?? "");

    /// <summary>Reports what was bought, and shows it.</summary>
    private static void ShowPurchase(IOffer offer, PurchasePack pack, string origin, bool thanks)
    {
        var rewards = pack.Rewards ?? [];
        if (offer is CardOffer card)
        {
            Analytics.Instance.PurchaseCardOffer(card, origin);
            if (thanks) ModalManager.Instance.PushModal(ThanksModel(card));
            else if (card.DisplayRewardsReceived && rewards.Count > 0)
                ModalManager.Instance.PushModal(RewardsModel($"{LocalizedStoreStrings.STORE_PURCHASE_RECEIVED_TITLE}",
                    $"{LocalizedStoreStrings.STORE_MODAL_CONFIRM}", rewards));
        }
        else if (StoreProductOf(offer) is { } product)
        {
            if (product.IsIAP)
                Analytics.Instance.PurchaseStoreProductWithResponse(product, ProductPurchase, origin, new(rewards.ConvertAll(GachaPrize.AsReward)));
            else Analytics.Instance.PurchaseStoreProduct(product, ProductPurchase, origin);
            ShowBonuses($"{product.Display}", rewards.FindAll(reward => reward.ItemType != product.ItemType || reward.ItemId != product.ItemId));
        }
        else if (offer is InboxCampaignOffer campaign)
            ShowBonuses($"{campaign.Display}", rewards.FindAll(static reward => reward.ItemType != LootItemType.InboxCampaign));
    }

    /// <summary>Shows what a purchase has brought besides the product itself.</summary>
    private static void ShowBonuses(string product, List<PurchaseReward> rewards)
    {
        if (rewards.Count > 0)
            ModalManager.Instance.PushModal(new HorizontalRewardsModel($"{LocalizedStoreStrings.STORE_GEMS_PURCHASE_BONUSES}",
                LocalizedStoreStrings.STORE_GEMS_PURCHASE_BONUSES_BODY_FORMAT.Format(product),
                $"{LocalizedStoreStrings.STORE_GEMS_MESSAGE_MODAL_CONFIRM}", rewards.Select(GachaPrize.AsReward)));
    }

    private IEnumerator PerformRestock(Store store)
    {
        var response = ThriftServer.Instance.SendWithErrors(new RestockStoreRequest(store.StoreId));
        yield return response.Blocking($"{LocalizedStoreStrings.STORE_CURRENCIES_RESTOCKING}");
        if (response.Payload is null) yield return ExplainRefusal(response.Error);
        else Analytics.Instance.StoreRestock(store);
        ShelfChanged?.Invoke(store.StoreId, null);
    }

    private static HorizontalRewardsModel ThanksModel(CardOffer card) => new($"{OFFERS_BUYCARD_MODAL_TITLE}",
        OFFERS_BUYCARD_MODAL_SINGULAR_BODY_FORMAT.Format(OfferLook.Of(card).Name), $"{OFFERS_BUYCARD_MODAL_CONFIRM}",
        [Profile.Reward.FromConfig(card.ProductType, card.ProductId, card.ProductAmount)]);

    private static HorizontalRewardsModel RewardsModel(string title, string confirm, List<PurchaseReward> rewards)
    {
        var body = rewards switch
        {
            [{ ItemType: LootItemType.Hero }] => LocalizedStoreStrings.STORE_PURCHASE_RECEIVED_BODY_HERO,
            [_] => LocalizedStoreStrings.STORE_PURCHASE_RECEIVED_BODY_SINGULAR,
            _ => LocalizedStoreStrings.STORE_PURCHASE_RECEIVED_BODY_PLURAL,
        };
        return new(title, $"{body}", confirm, rewards.Select(GachaPrize.AsReward));
    }

    /// <summary>Updates the profile, since the server no longer sells what the screen still shows, and tells the player.</summary>
    internal static IEnumerator ExplainRefusal(Error? error) => RefusedRequest.Explain(error, $"{OfferChanged}", $"{NoLongerOnSale}");

    private static void ShowOfferChanged() => AlertViewModalModel.Tell($"{OfferChanged}", $"{NoLongerOnSale}", OkText);

    private static string NameOf(string currency) => $"{Data.Currencies.GetValueOrDefault(currency)?.Display}";
}
