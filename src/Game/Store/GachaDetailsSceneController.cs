using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows what a pack may contain, and opens it.</summary>
public sealed class GachaDetailsSceneController : SceneController<GachaDetailsSceneModel>, IStaticLocalizer
{
    private static readonly LocalizedString LeftFormat = LocalizedString.CreateString("{0}: {1} of {2}");
    private static readonly LocalizedString SkipTitle = LocalizedString.CreateString("LEAVE THE REST?");
    private static readonly LocalizedString SkipBody = LocalizedString.CreateString("The best pieces are yours. What is left stays here, and the next one opens.");
    private static readonly LocalizedString SkipYes = LocalizedString.CreateString("NEXT ONE");

    private const float SlideSeconds = 0.35f, DropSeconds = 0.3f, FadeSeconds = 0.2f;

    private HeroCard? _card;
    private Routine? _turning;

    [Set] public required AnimatedHero Hero { get; init; }

    /// <summary>Moves out with the hero when the page is turned.</summary>
    [Set] public required LayoutRect Stage { get; init; }

    /// <summary>The pack itself, if no hero is shown.</summary>
    [Set] public required AsyncImage StageImage { get; init; }

    /// <summary>The parent of the view that a page has in place of a hero.</summary>
    [Set] public required SceneObject PrefabPlace { get; init; }

    /// <summary>Covers the stage while pages fade.</summary>
    [Set] public required Image Ink { get; init; }

    [Set] public required SceneObject CardPlace { get; init; }
    [Set] public required SceneObject Message { get; init; }
    [Set] public required Label MessageTitle { get; init; }
    [Set] public required Label MessageBody { get; init; }
    [Set] public required DarkenButton NextButton { get; init; }
    [Set] public required AsyncImage PackImage { get; init; }
    [Set] public required Label DescriptionText { get; init; }
    [Set] public required Label TopRewardsText { get; init; }
    [Set] public required SceneObject EndSign { get; init; }
    [Set] public required CountdownTimerDisplay EndTimer { get; init; }
    [Set] public required PagingIndicator Dots { get; init; }

    /// <summary>The button in the navigation bar that leads to the chances.</summary>
    [Set] public required string InfoButtonTemplate { get; init; }

    [Set] public required OfferBuyButton BuyButton { get; init; }
    [Set] public required SceneObject VipSign { get; init; }

    /// <summary>Gives up the rest of a loot box, so that the next one opens.</summary>
    [Set] public required DarkenButton SkipButton { get; init; }

    private List<Showcase> Pages => Model!.Showcases ?? [];

    public override SceneModel DebugSceneModel() => new GachaDetailsSceneModel(ConfigManager.Data.GachaOffers.Keys.First());

    public override IEnumerator SetupAssetDependencies()
    {
        Model!.Showcases ??= Model.Offer?.RandomizedShowcases(World.Random);
        TemplateUtilities.PrefetchAssets(AssetLoader, [.. Pages.Where(static page => !string.IsNullOrEmpty(page.TemplatePrefabId)).Select(static page => new TemplatePrefetch(TemplateSymbolType.TemplatePrefab, page.TemplatePrefabId!))]);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        if (Model!.Offer is not { } offer) yield break;
        NextButton.Setup(_ => Turn());
        if (!string.IsNullOrEmpty(offer.InfoSceneLocation))
        {
            NavigationBar.RightDecoration.Object.Active = false;
            NavigationBar.RightContainer.Make(InfoButtonTemplate).Need<DarkenButton>().Setup(_ => SceneManager.Instance.PushScene(NavigationUtil.Need(offer.InfoSceneLocation)), null, "Info");
        }
        ShowOffer(offer);
        ShowPage();
        ProfileManager.Player!.PendingOffersSeen.Add(offer.GachaOfferId);
        StartRoutine(SetupTutorial());
    }

    public override void OnRefresh(object? param)
    {
        if (Model!.Offer is { } offer) ShowOffer(offer);
    }

    /// <summary>Leaves after the player has seen the contents of the last pack, since nothing is left to open.</summary>
    public override IEnumerator ModalDidDisappear(IModalController modal)
    {
        if (modal.SceneModel is HorizontalRewardsModel && ModalManager.Instance.IsLastModal && Model!.Offer is { } offer && !offer.IsLootBox() && offer.GetAvailableInventory(ProfileManager.Player!) <= 0)
            SceneManager.Instance.PopScene();
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Stage.AnchoredPosition = new(0, 40);
        yield return Stage.MoveTo(Vector2.Zero, DropSeconds, Ease.BackOut);
    }

    public override void ControllerDidDisappear() => ReturnCard();

    private void ShowOffer(GachaOffer offer)
    {
        PackImage.Setup(offer.PackAsset() ?? ConfigManager.Data.Assets.GetValueOrDefault(offer.GachaPacks.FirstOrDefault()?.AssetId ?? ""));
        StageImage.Setup(offer.PackAsset());
        (DescriptionText.Text, TopRewardsText.Text) = ($"{offer.Description}", offer.IsLootBox() ? ContentsOf(offer) : $"{offer.TopRewardsDisplay}");
        SkipButton.Object.Active = offer.IsLootBoxSkippable();
        SkipButton.Setup(_ => AskToSkip(offer));
        VipSign.Active = offer.Gate2.IsVipExclusive();
        EndSign.Active = offer.GetEventInfo() is { Phase: not EventPhase.NonEvent };
        if (EndSign.Active) EndTimer.SetupWithTargetDateTime(offer.GetEventInfo()!.EndTime);
        BuyButton.Setup(offer);
    }

    /// <summary>Returns how much is left of each group of a loot box.</summary>
    private static string ContentsOf(GachaOffer offer)
    {
        if (ProfileManager.Player!.LootBoxes?.GetValueOrDefault(offer.LootBoxId!) is not { } box) return "";
        var groups = ConfigManager.Data.LootBoxGroups.Values.Where(group => group.DisplayOrder >= 0 && box.Progress.ContainsKey(group.LootBoxGroupId)).OrderBy(group => group.DisplayOrder);
        return string.Join("<br>", groups.Select(group => LeftFormat.Format($"{group.Display}", box.Remaining(group.LootBoxGroupId), box.Total(group.LootBoxGroupId))));
    }

    private void AskToSkip(GachaOffer offer) =>
        ModalManager.Instance.PushModal(AlertViewModalModel.TwoChoices($"{SkipTitle}", $"{SkipBody}", $"{LocalizedButtonStrings.CANCEL_UPPERCASE}", Close, $"{SkipYes}", _ =>
        {
            Close(null);
            StartRoutine(Skip(offer));
        }));

    private static void Close(object? param) => ModalManager.Instance.PopModal();

    private IEnumerator Skip(GachaOffer offer)
    {
        var response = ThriftServer.Instance.SendWithErrors(new SkipLootBoxRequest(offer.LootBoxId!));
        yield return response.Blocking();
        if (response.Payload is null) yield return OffersManager.ExplainRefusal();
        OnRefresh(null);
    }

    private void Turn()
    {
        if (_turning is { Ended: false }) return;
        var next = (Model!.Page + 1) % Pages.Count;
        _turning = StartRoutine(Pages[Model.Page].FadeTransition || Pages[next].FadeTransition ? FadeTo(next) : SlideTo(next));
    }

    private IEnumerator FadeTo(int page)
    {
        yield return Ink.FadeTo(1, FadeSeconds);
        Model!.Page = page;
        ShowPage();
        yield return Ink.FadeTo(0, FadeSeconds);
    }

    private IEnumerator SlideTo(int page)
    {
        yield return Stage.MoveTo(new(-Rect.Width, 0), SlideSeconds, Ease.In);
        Model!.Page = page;
        ShowPage();
        Stage.AnchoredPosition = new(Rect.Width, 0);
        yield return Stage.MoveTo(Vector2.Zero, SlideSeconds, Ease.Out);
    }

    private void ShowPage()
    {
        var page = Pages.ElementAtOrDefault(Model!.Page);
        NextButton.Object.Active = Dots.Object.Active = Pages.Count > 1;
        (Dots.PageCount, Dots.SelectedPage) = (Pages.Count, Model.Page);
        (MessageTitle.Text, MessageBody.Text) = ($"{page?.MessageTitle}", $"{page?.MessageBody}");
        Message.Active = MessageTitle.Text != "" && MessageBody.Text != "";
        ReturnCard();
        PrefabPlace.Transform.DestroyChildren();
        var prefab = ConfigManager.Data.TemplatePrefabs.GetValueOrDefault(page?.TemplatePrefabId ?? "");
        if (prefab is not null) AssetLoader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(PrefabPlace).Need<TemplateAssetView>().Setup(AssetLoader, prefab.TemplateIds);
        var kind = page is null || page.HeroMode == ShowcaseHeroMode.Hide ? null : ConfigManager.Data.Heroes.GetValueOrDefault(page.HeroIds.FirstOrDefault() ?? "");
        (Hero.Object.Active, StageImage.Object.Active) = (kind is not null, kind is null && prefab is null);
        if (kind is null) return;
        var hero = Profile.Hero.TempHero(ConfigManager.Data, kind.HeroId!, 0, kind.LevelMax, 0, null);
        Hero.Setup(hero);
        if (page!.HeroMode == ShowcaseHeroMode.Animated) return;
        _card = ChromeManager.Instance.Cards.MediumCardForHero(hero);
        _card.Object.SetParent(CardPlace);
        _card.Rect.Fill();
        _card.Button.Setup(_ => CardUtil.Open(NavigationUtil.Need($"HeroDetails/{kind.HeroId}/{kind.LevelMax + 1}")));
    }

    private void ReturnCard()
    {
        _card.Live()?.Destroy();
        _card = null;
    }
}
