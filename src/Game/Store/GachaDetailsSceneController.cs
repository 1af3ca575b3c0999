using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows what a pack may contain, and opens it.</summary>
public sealed class GachaDetailsSceneController : SceneController<GachaDetailsSceneModel>
{
    private const float SlideSeconds = 0.35f, DropSeconds = 0.3f;

    private HeroCard? _card;
    private Routine? _turning;

    [Set] public required AnimatedHero Hero { get; init; }

    /// <summary>Moves out with the hero when the page is turned.</summary>
    [Set] public required LayoutRect Stage { get; init; }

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

    private List<Showcase> Pages => Model!.Showcases ?? [];

    public override SceneModel DebugSceneModel() => new GachaDetailsSceneModel(ConfigManager.Data.GachaOffers.Keys.First());

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        if (Model!.Offer is not { } offer) yield break;
        Model.Showcases ??= offer.RandomizedShowcases(World.Random);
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

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Stage.AnchoredPosition = new(0, 40);
        yield return Stage.MoveTo(Vector2.Zero, DropSeconds, Ease.BackOut);
    }

    public override void ControllerDidDisappear() => ReturnCard();

    private void ShowOffer(GachaOffer offer)
    {
        PackImage.Setup(offer.PackAsset() ?? ConfigManager.Data.Assets.GetValueOrDefault(offer.GachaPacks.FirstOrDefault()?.AssetId ?? ""));
        (DescriptionText.Text, TopRewardsText.Text) = ($"{offer.Description}", $"{offer.TopRewardsDisplay}");
        VipSign.Active = offer.Gate2.IsVipExclusive();
        EndSign.Active = offer.GetEventInfo() is { Phase: not EventPhase.NonEvent };
        if (EndSign.Active) EndTimer.SetupWithTargetDateTime(offer.GetEventInfo()!.EndTime);
        BuyButton.Setup(offer);
    }

    private void Turn()
    {
        if (_turning is not { Ended: false }) _turning = StartRoutine(SlideToNext());
    }

    private IEnumerator SlideToNext()
    {
        yield return Stage.MoveTo(new(-Rect.Width, 0), SlideSeconds, Ease.In);
        Model!.Page = (Model.Page + 1) % Pages.Count;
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
        var kind = page is null || page.HeroMode == ShowcaseHeroMode.Hide ? null : ConfigManager.Data.Heroes.GetValueOrDefault(page.HeroIds.FirstOrDefault() ?? "");
        Hero.Object.Active = kind is not null;
        // Without heroes, the pack itself is on the stage.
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
