using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows what a pack may contain, and opens it.</summary>
public sealed class GachaDetailsSceneController : SceneController<GachaDetailsSceneModel>, IStaticLocalizer
{
    private static readonly LocalizedString GACHA_DETAILS_OPEN_PACK = LocalizedString.Create("GACHA_DETAILS_OPEN_PACK", "Open Pack");
    private static readonly LocalizedString GACHA_DETAILS_OPEN_VIP_PACK = LocalizedString.Create("GACHA_DETAILS_OPEN_VIP_PACK", "Open VIP Pack");
    private static readonly LocalizedString GACHA_DETAILS_OPEN_NOW = LocalizedString.Create("GACHA_DETAILS_OPEN_NOW", "OPEN NOW");
    private static readonly LocalizedString LeftFormat = LocalizedString.CreateString("{0}: {1} of {2}");
    private static readonly LocalizedString SkipTitle = LocalizedString.CreateString("LEAVE THE REST?");
    private static readonly LocalizedString SkipBody =
        LocalizedString.CreateString("The best pieces are yours. What is left stays here, and the next one opens.");
    private static readonly LocalizedString SkipYes = LocalizedString.CreateString("NEXT ONE");

    /// <summary>For packs without a banner of their own.</summary>
    private const string Banner = "packs/banner";

    private GachaOffer? _activeGachaOffer;

    [Set] public required SceneObject BackgroundRegular { get; init; }
    [Set] public required SceneObject BackgroundVIP { get; init; }
    [Set] public required GachaDetailsShowcaseCarousel ShowcaseCarousel { get; init; }

    /// <summary>The parent of the view that describes the pack. It comes from the configuration.</summary>
    [Set] public required SceneObject BannerSection { get; init; }

    /// <summary>Shows the top rewards and, during an event, the time that is left, one after the other.</summary>
    [Set] public required FadeBetweenChildren TopRewards { get; init; }

    [Set] public required Label TopRewardsText { get; init; }
    [Set] public required CountdownTimerDisplay ExpirationText { get; init; }
    [Set] public required SceneObject EndSign { get; init; }
    [Set] public required CountdownTimerDisplay EndTimer { get; init; }

    /// <summary>The button in the navigation bar that leads to the chances.</summary>
    [Set] public required string InfoButtonTemplate { get; init; }

    [Set] public required GachaBuyButton BuyButton { get; init; }

    /// <summary>For packs that are meant for players without the subscription.</summary>
    [Set] public required DarkenButton JoinVipButton { get; init; }

    /// <summary>Gives up the rest of a loot box, so that the next one opens.</summary>
    [Set] public required DarkenButton SkipButton { get; init; }

    public override SceneModel DebugSceneModel() => new GachaDetailsSceneModel(ConfigManager.Data.GachaOffers.Keys.First());

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model.Showcases.ElementAtOrDefault(Model.ShowcaseIndex) is { TemplatePrefabId: { Length: > 0 } first })
            TemplateUtilities.PrefetchAssets(AssetLoader, [new(TemplateSymbolType.TemplatePrefab, first)]);
        TemplateUtilities.PrefetchAssets(AssetLoader, Model.Offer?.TemplatePrefetch ?? []);
        if (BannerOf(Model.Offer) is { } banner) AssetLoader.AddSync<ObjectTemplate>(banner);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        if (Model.Offer is not { } offer) yield break;
        _activeGachaOffer = offer;
        (BackgroundVIP.Active, BackgroundRegular.Active) = (Model.IsVipExclusive, !Model.IsVipExclusive);
        if (!string.IsNullOrEmpty(offer.InfoSceneLocation))
        {
            NavigationBar.RightDecoration.Object.Active = false;
            var button = NavigationBar.RightContainer.Make(InfoButtonTemplate);
            var info = button.Add<TemplateAssetSceneLocation>();
            (info.AnalyticsFromScene, info.AnalyticsFromInfo) = (Scene.GachaDetails, Model.AnalyticsDetails);
            button.Need<DarkenButton>().Setup(info.OnButtonPressed, offer.InfoSceneLocation, "Info");
        }
        NavigationBar.ShowCurrencies(offer.IsIAP || GamerHudBar.CurrencyShownOnBar(offer.CurrencyId) ? [] : [offer.CurrencyId]);
        ShowOffer(offer);
        BuyButton.Setup(offer, $"{CaptionOf(offer)}".ToCapitals(), this);
        ShowcaseCarousel.Setup(Model.Showcases, Model.ShowcaseIndex, OfferLook.Of(offer).Picture, AssetLoader);
        StartRoutine(WatchEvent());
        ProfileManager.NoteSeenOffer(offer.GachaOfferId);
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition) => ShowcaseCarousel.Drop();

    /// <summary>Another pack may have taken the place of this one: the next step, or the one for subscribers.</summary>
    public override void OnRefresh(object? param)
    {
        if (Model.Offer is not { } offer || _activeGachaOffer is null) return;
        if (offer.GachaOfferId == _activeGachaOffer.GachaOfferId)
        {
            // The banner of a new release is loaded at the next visit.
            if (offer.DetailBannerAssetId == _activeGachaOffer.DetailBannerAssetId) ShowOffer(offer);
        }
        else
        {
            _activeGachaOffer = null;
            var next = Model.ForActiveOffer();
            Model.RemoveFromStack = true;
            SceneManager.Instance.PushScene(next, forcePush: true);
        }
    }

    public override void ConfigChanged()
    {
        if (_activeGachaOffer is null || Model.Offer?.GachaOfferId != _activeGachaOffer.GachaOfferId) return;
        SetupNavigationBar();
        OnRefresh(null);
    }

    public override IEnumerator ControllerWillDisappear()
    {
        Model.ShowcaseIndex = ShowcaseCarousel.ShowcaseIndex;
        yield break;
    }

    public override void ControllerDidDisappear() => ShowcaseCarousel.ReturnCard();

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    private static LocalizedString CaptionOf(GachaOffer offer) =>
        offer.IsIAP ? GACHA_DETAILS_OPEN_PACK : offer.CurrencyCost == 0 ? GACHA_DETAILS_OPEN_NOW
        : offer.Gate2.IsVipExclusive() ? GACHA_DETAILS_OPEN_VIP_PACK : GACHA_DETAILS_OPEN_PACK;

    private void ShowOffer(GachaOffer offer)
    {
        RefreshGachaOfferView(offer);
        ShowTopRewards(offer);
    }

    private void ShowTopRewards(GachaOffer offer)
    {
        TopRewardsText.Text = $"{offer.TopRewardsDisplay}" is { Length: > 0 } own ? own : offer.IsLootBox() ? ContentsOf(offer) : "";
        TopRewards.Object.Active = TopRewardsText.Text != "";
        SkipButton.Object.Active = offer.IsLootBoxSkippable();
        SkipButton.Setup(_ => StartRoutine(Skip(offer)));
        JoinVipButton.Object.Active =
            offer.Gate2?.Find(static gate => gate.Operator is { Op: GateOp.NOT, Gates: [{ VipSubscription: not null }, ..] }) is not null;
        // Subscribers get the linked pack instead of this one.
        var name = $"{(ConfigManager.Data.GachaOffers.GetValueOrDefault(offer.LinkedGachaOfferId ?? "") ?? offer).Name}";
        JoinVipButton.Setup(_ =>
            ModalManager.Instance.PushModal(VipInfoModalModel.CreateExclusiveModel(name != "" ? name : $"{LocalizedStoreStrings.STORE_CURRENCIES_VIP_THIS}")));
    }

    /// <summary>Other members draw from the guild's boxes too. After the player's own draw, the reveal comes first.</summary>
    private void OnProfileUpdated(Profile.Player changes)
    {
        if (changes.IsSet(nameof(changes.LootBoxes)) && SceneManager.Instance.InteractionEnabled && _activeGachaOffer is { } offer) ShowTopRewards(offer);
    }

    private void RefreshGachaOfferView(GachaOffer offer)
    {
        BannerSection.Transform.DestroyChildren();
        var view = BannerOf(offer) is { } asset ? AssetLoader.NeedAsset<ObjectTemplate>(asset.AssetId).Make(BannerSection) : BannerSection.Make(Banner);
        view.Need<GachaOfferView>().Setup(offer, AssetLoader, offer.TemplateIds);
    }

    private static Asset? BannerOf(GachaOffer? offer) => ConfigManager.Data.Assets.GetValueOrDefault(offer?.DetailBannerAssetId ?? "");

    /// <summary>Shows when the event of the pack begins and ends. A new release can change both.</summary>
    private IEnumerator WatchEvent()
    {
        for ((EventPhase Phase, DateTime End)? shown = null; ;)
        {
            var info = Model.Offer is { } offer ? GachaBuyButton.EventOf(offer) : null;
            // After a long sleep of the machine, the same phase of the next repetition can follow.
            (EventPhase Phase, DateTime End) now = (info?.Phase ?? EventPhase.Recap, info?.EndTime ?? default);
            if (now != shown) ShowEvent(now.Phase, now.End);
            shown = now;
            yield return Wait.Unscaled(0.5f);
        }
    }

    private void ShowEvent(EventPhase phase, DateTime end)
    {
        EndSign.Active = phase != EventPhase.NonEvent;
        ExpirationText.Object.Active = phase is EventPhase.Preview or EventPhase.Main;
        foreach (var timer in new[] { EndTimer, ExpirationText }) GachaEventTimer.Show(timer, phase, end);
        var settings = ConfigManager.Data.Settings;
        TopRewards.HoldSeconds = (float)settings.GachaExpirationTextFadeIntervalSeconds;
        TopRewards.FadeSeconds = (float)settings.GachaExpirationTextFadeDurationSeconds;
        if (TopRewards.Object.Active) TopRewards.Activate();
    }

    /// <summary>Returns how much is left of each group of a loot box.</summary>
    private static string ContentsOf(GachaOffer offer)
    {
        if (ProfileManager.Player.LootBoxes?.GetValueOrDefault(offer.LootBoxId!) is not { } box) return "";
        var groups = ConfigManager.Data.LootBoxGroups.Values.Where(group => group.DisplayOrder >= 0 && box.Progress.ContainsKey(group.LootBoxGroupId))
            .OrderBy(group => group.DisplayOrder);
        // Lines break between groups only.
        return string.Join("\u00a0• ", groups.Select(group =>
            LeftFormat.Format($"{group.Display}", box.Remaining(group.LootBoxGroupId), box.Total(group.LootBoxGroupId)).Replace(' ', '\u00a0')));
    }

    private IEnumerator Skip(GachaOffer offer)
    {
        var question = AlertViewModalModel.Ask($"{SkipTitle}", $"{SkipBody}", $"{LocalizedButtonStrings.CANCEL_UPPERCASE}", $"{SkipYes}");
        yield return question;
        if (!question.Value) yield break;
        Analytics.Instance.NavigationButtonPress($"{Model.Scene}", Model.AnalyticsDetails, "SkipLootBox", offer.LootBoxId!);
        yield return BoxSkipButton.Skip(offer.LootBoxId!);
    }
}
