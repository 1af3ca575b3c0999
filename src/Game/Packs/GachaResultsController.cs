using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens packs on a screen of its own: waits for the purchase, reveals the contents, and offers the same pack again.</summary>
public abstract class GachaResultsController<T> : SceneController<T>, IGachaResults where T : GachaResultsModel
{
    private const int SampleHeroes = 8;

    private Routine? _opening;

    /// <summary>The buttons below the contents. An offer can bring its own.</summary>
    [Set] public required GachaRevealButtons RevealButtons { get; set; }

    /// <summary>The parent of the pack.</summary>
    [Set] public required SceneObject PackSpawnPoint { get; init; }

    /// <summary>The pack, as its offer wants it.</summary>
    protected GachaPackView Pack { get; private set; } = null!;

    /// <summary>Whether the player has tapped since this was last reset.</summary>
    protected bool IsTapped { get; set; }

    private static Player Player => ProfileManager.Player;

    /// <summary>Removes the contents of the last pack, and shows the next one closed.</summary>
    protected abstract IEnumerator ShowPack();

    /// <summary>Opens the pack and reveals its contents. Ends when the player has seen or skipped them.</summary>
    protected abstract IEnumerator RevealRewards();

    /// <summary>Shows all contents of the pack together.</summary>
    /// <param name="animate">False if the player returns from another screen.</param>
    protected abstract void ShowSummary(bool animate);

    /// <summary>Removes the contents of the pack from view, before another pack or when the player continues.</summary>
    protected virtual IEnumerator Dismiss() { yield break; }

    /// <summary>Shows a sample. Nothing is bought.</summary>
    public override SceneModel DebugSceneModel()
    {
        var (data, purchase) = (ConfigManager.Data, new OffersBuyResult());
        var heroes = data.Heroes.Values.Where(static hero => !hero.HideInUi).Take(SampleHeroes)
            .Select(static hero => new PurchaseReward(LootItemType.Hero, hero.HeroId!, 0));
        purchase.End(new(OfferType.Gacha)
        {
            Rewards = [new(LootItemType.Skin, data.Skins.Keys.First(), 1), .. heroes, new(LootItemType.Currency, data.Settings.GoldCurrencyId, 1000)],
        }, null);
        return ModelOf(data.GachaOffers.Values.First(offer =>
            (offer.GachaRevealType == GachaRevealType.Modern) == (typeof(T) == typeof(GachaResultsModernSceneModel))), purchase);
    }

    protected abstract T ModelOf(GachaOffer offer, OffersBuyResult purchase);

    public override IEnumerator SetupAssetDependencies()
    {
        var offer = Model.GachaOffer;
        foreach (var asset in new[] { GachaPackView.AssetOf(offer), AssetOf(offer.BoxButtonsAssetId) })
            if (asset is not null) AssetLoader.AddSync<ObjectTemplate>(asset);
        TemplateUtilities.PrefetchAssets(AssetLoader, offer.BoxButtonsTemplatePrefetch ?? []);
        if (offer.LootBox is { SummaryFooterPrefabId: { Length: > 0 } footer })
            TemplateUtilities.PrefetchAssets(AssetLoader, [new(TemplateSymbolType.TemplatePrefab, footer)]);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        // The bars come and go while the screen is open.
        AdjustPanelToInsets(ChromeManager.Instance.InsetForLayoutSettings(Model.RevealedLayout, Model.NavigationBarLayout));
        var offer = Model.GachaOffer;
        NavigationBar.SetupNavigationItems(null, Model.Title);
        if (!offer.IsIAP && !GamerHudBar.CurrencyShownOnBar(offer.CurrencyId)) NavigationBar.ShowCurrencies([offer.CurrencyId]);
        Pack = GachaPackView.Make(offer, AssetLoader, PackSpawnPoint);
        SetupButtons(offer);
        if (!Model.IsRevealed) yield break;
        ShowSummary(animate: false);
        RevealButtons.Appear(Model.LootBoxPrompt is null);
    }

    private void SetupButtons(GachaOffer offer)
    {
        if (AssetOf(offer.BoxButtonsAssetId) is { } asset)
        {
            var parent = RevealButtons.Object.Parent!;
            RevealButtons.Object.Destroy();
            var bar = AssetLoader.NeedAsset<ObjectTemplate>(asset.AssetId).Make(parent);
            bar.Need<TemplateAssetView>().Setup(AssetLoader, offer.BoxButtonsTemplateIds ?? [], this);
            RevealButtons = bar.NeedBelow<GachaRevealButtons>();
        }
        if (ConfigManager.Data.TemplatePrefabs.GetValueOrDefault(offer.LootBox?.SummaryFooterPrefabId ?? "") is { } footer)
            RevealButtons.SetupFooter(AssetLoader.NeedAsset<ObjectTemplate>(footer.AssetId), footer.TemplateIds, AssetLoader);
        RevealButtons.Setup(offer, this, ContinuePressed);
    }

    protected static Asset? AssetOf(string? id) => ConfigManager.Data.Assets.GetValueOrDefault(id ?? "");

    public override void ControllerDidAppear()
    {
        if (!Model.IsRevealed) _opening = StartRoutine(OpenPack());
    }

    public bool CanSpin(GachaOffer offer) => SceneModel is T { IsRevealed: true } model && model.GachaOffer == offer && Pack.IsAlive();

    public void Spin(OffersBuyResult purchase, LootBoxInfo? formerBox)
    {
        Model.ResetWithNewBuyResult(purchase, formerBox);
        Model.SetLayout(ChromeLayout.None);
        RevealButtons.Disappear();
        _opening?.Stop();
        _opening = StartRoutine(OpenPack());
    }

    /// <summary>The back key skips what is still to be revealed, and then continues. A quick second press would close the pack unseen.</summary>
    public override void BackButtonCallback()
    {
        if (!Model.IsRevealed) SkipAll();
        else if (RevealButtons.HaveArrived) ContinuePressed();
    }

    protected abstract void SkipAll();

    /// <summary>After the last message about a loot box, nothing is left to do here.</summary>
    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (modal.SceneModel is PopupMessageModalModel message && Model.GachaOffer.LootBox is { } box
            && (message.PopupMessageId == box.CompletedBoxPopupId || message.PopupMessageId == box.SkipBoxPopupId))
            Leave();
        yield break;
    }

    /// <summary>Runs an animation that a tap completes.</summary>
    /// <param name="complete">Shows the end of the animation.</param>
    protected IEnumerator Hurried(IEnumerator animation, Action complete)
    {
        IsTapped = false;
        var running = StartRoutine(animation);
        while (!running.Ended && !IsTapped) yield return null;
        if (running.Ended) yield break;
        running.Stop();
        complete();
    }

    private IEnumerator OpenPack()
    {
        yield return ShowPack();
        var waiting = StartRoutine(Pack.Rattle());
        yield return Model.OffersBuyResult;
        waiting.Stop();
        if (Model.OffersBuyResult.Pack is null)
        {
            yield return OffersManager.ExplainRefusal(Model.OffersBuyResult.Error);
            Leave();
            yield break;
        }
        Model.TakePrizes();
        if (Model.Prizes.Count == 0)
        {
            ErrorPopup.ShowAlertOne($"{LocalizedButtonStrings.ERROR_UPPERCASE}", $"{LocalizedErrorStrings.GENERIC_ERROR_BODY}",
                $"{LocalizedButtonStrings.OK_UPPERCASE}", _ => Leave(skipsDetails: !Model.IsRespin || Model is GachaResultsModernSceneModel));
            yield break;
        }
        yield return RevealRewards();
        Model.EndReveal();
        ShowSummary(animate: true);
        RevealButtons.Appear(Model.LootBoxPrompt is null);
        // Crates, calendars and quests that the pack has brought.
        SceneManager.Instance.ShowDueModalOrRefresh();
    }

    private void ContinuePressed()
    {
        if (Model.LootBoxPrompt is { } message) ModalManager.Instance.PushModal(new PopupMessageModalModel(message));
        else StartRoutine(Steps());

        IEnumerator Steps()
        {
            using (BlockableEventSystem.Instance.SceneInputBlocker()) yield return Dismiss();
            Leave();
        }
    }

    /// <summary>Closes the screen, and also skips the page of the pack if that is sold out.</summary>
    /// <param name="skipsDetails">Whether to skip that page in any case.</param>
    private void Leave(bool skipsDetails = false)
    {
        if (SceneManager.Instance.PeekScene()?.Model != Model) return;
        var offer = Model.GachaOffer;
        if ((skipsDetails || offer.GetFirstStepUpGacha(offer)?.GetAvailableInventory(Player) is not > 0)
            && SceneManager.Instance.PeekPreviousScene()?.Model is GachaDetailsSceneModel details)
            details.RemoveFromStack = true;
        SceneManager.Instance.PopScene();
        BlockableEventSystem.Instance.IgnoreTapping();
    }
}
