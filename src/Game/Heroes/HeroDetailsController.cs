using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Pages through heroes. A tap turns a hero's card, and the buttons below depend on the hero.</summary>
public sealed partial class HeroDetailsController : SceneController<HeroDetailsSceneModel>, ISimpleScrollDataSource, IStaticLocalizer
{
    internal static readonly LocalizedString GUARDIAN_DETAILS_TITLE = LocalizedString.Create("GUARDIAN_DETAILS_TITLE", "DEFENDER DETAILS");

    /// <summary>The number of pages that are built on each side of the current one.</summary>
    private const int ScrollBufferWidth = 2;

    /// <summary>For more pages, the row of dots would be too wide.</summary>
    private const int MaxDots = 12;

    /// <summary>Units from the buttons to the edge and to the card, and the height of a single row of them.</summary>
    private const float Margin = 8, OneRow = 52;

    private const float SecondsBeforeGains = 0.35f;

    private ObjectPool _pages = null!;
    private Routine? _gains;

    /// <summary>The hero before the power-up or evolution that is still to be shown.</summary>
    private Profile.Hero? _former;

    [Set] public required CardPaginatedScrollRect CardsScrollRect { get; init; }
    [Set] public required PagingIndicator Dots { get; init; }

    /// <summary>The picture behind the hero. It moves up when there are more buttons.</summary>
    [Set] public required LayoutRect Backdrop { get; init; }

    /// <summary>The area above the buttons.</summary>
    [Set] public required LayoutRect Stage { get; init; }

    [Set] public required ObjectTemplate PlayHeroNavButtonTemplate { get; init; }

    /// <summary>Opens the animated view of the hero.</summary>
    private DarkenButton _playHeroButton = null!;

    /// <summary>Points at the back button.</summary>
    private SceneObject? _backHighlight;

    private static Player Player => ProfileManager.Player;
    private static bool IsLesson => TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.fusion_1_upgrade);
    private static Data Data => ConfigManager.Data;

    /// <summary>The back of the card. The front doesn't scroll.</summary>
    protected override ScrollView? MainScrollView => CurrentItem is { IsFlipped: true } item ? item.BackScroll : null;

    private HeroDetailsItem? CurrentItem => CardsScrollRect.CardAt(Model.HeroIndex)?.Need<HeroDetailsItem>();

    /// <summary>Saves the hero's card as a picture, for developers.</summary>
    public void CaptureSnapshot() => ScreenSnapshot.Save(CurrentItem!.Rect, "Hero", "Heroes", CurrentItem!.Hero.ConfigHeroId);

    public override SceneModel DebugSceneModel() => HeroDetailsSceneModel.ForTeam(0, 0, Player.LeaderHeroId ?? "");

    /// <summary>Updates the player's own heroes, which may have changed or gone since the screen was last shown.</summary>
    public override IEnumerator SetupAssetDependencies()
    {
        var model = Model;
        if (!model.OwnedHeroes) yield break;
        var shown = model.OriginalHero ?? model.CurrentHero;
        model.Heroes = [.. model.Heroes.Select(static hero => Player.Heroes?.GetValueOrDefault(hero.HeroId)).OfType<Profile.Hero>()];
        var at = Array.FindIndex(model.Heroes, hero => hero.HeroId == shown?.HeroId);
        model.HeroIndex = Math.Clamp(at >= 0 ? at : model.HeroIndex, 0, Math.Max(0, model.Heroes.Length - 1));
    }

    public override IEnumerator SetupLayout()
    {
        var model = Model;
        if (model.CurrentHero is not { } hero)
        {
            SceneManager.Instance.PopScene();
            yield break;
        }
        model.SetupCount++;
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupButtons();
        AddPlayHeroButton();
        UpdateHero(hero);

        if (model.OriginalHero is { } previous && (IsPoweredUp(previous, hero) || IsEvolvedUnseen(previous, hero))) _former = previous;
        model.OriginalHero = null;
        // The gains are on the front.
        if (_former is not null) model.HeroFlipped.Remove(hero.HeroId);
        // All of it together takes too long for one frame.
        yield return null;
        _pages = ObjectPool.Of("heroes/page", Object);
        yield return null;
        CardsScrollRect.Setup(this, ScrollBufferWidth);
        Dots.Object.Active = !model.DisablePagingIndicator && model.Heroes.Length is > 1 and <= MaxDots;
        Dots.PageCount = model.Heroes.Length;
        CardsScrollRect.SetupAtIndex(model.HeroIndex);
        CardsScrollRect.WillGotoPage += OnScrollRectWillGotoPage;
        StartRoutine(SetupTutorial());
    }

    /// <summary>Modals above the page can bring or use up money, materials and second copies of the hero.</summary>
    public override void OnRefresh(object? param)
    {
        if (Model.CurrentHero is { } hero) UpdateButtonsForHero(hero);
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (_former is not null) _gains = StartRoutine(AnimateHeroGains(_former));
        yield break;
    }

    /// <summary>After the power-up of the tutorial, the back button is highlighted.</summary>
    public override IEnumerator SetupTutorial()
    {
        // The lesson about cordials waits for a hero who can take them, and for the end of the one about leaders, which points at SWAP.
        if (!PowerUpButton.Object.Active || PowerUpButton.Disabled || LeaderLesson.IsActive)
            TutorialManager.Instance.KillTutorialStates(Config_TutorialConstants.herodetails_2_highlight);
        yield return base.SetupTutorial();
        if (LeaderLesson.IsActive && SwapButton.Object.ActiveInTree) SwapButton.Object.Make("lessons/button");
        var (id, encountered) = (Config_TutorialConstants.fusion_1_upgrade, Model.EncounteredTutorialStateIds);
        if (IsLesson) encountered.Add(id);
        else if (Model.SetupCount > 1 && encountered.Contains(id)) _backHighlight = LeaderLesson.PointBack(NavigationBar);
    }

    public override IEnumerator ControllerWillDisappear()
    {
        _backHighlight.Live()?.Destroy();
        CardsScrollRect.WillGotoPage -= OnScrollRectWillGotoPage;
        yield return TeamUtil.Instance.SyncServerIfNeeded();
    }

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;
    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => Model.Heroes.Length;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => CardsScrollRect.LayoutRect.Size;
    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj) => obj.Need<HeroDetailsItem>().Destroy();

    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index)
    {
        var (hero, page) = (Model.Heroes[index], _pages.SpawnObject());
        var item = page.Need<HeroDetailsItem>();
        var previous = _former?.HeroId == hero.HeroId ? _former : null;
        var shown = previous is not null && previous.ConfigHeroId != hero.ConfigHeroId ? previous : hero;
        item.Setup(shown, HistoryOf(hero), Model.HeroFlipped.Contains(hero.HeroId), OnHeroCardPressed);
        if (previous is not null) item.ShowProgress(previous.Level, previous.Xp);
        return page;
    }

    private HeroHistory HistoryOf(Profile.Hero hero) =>
        Model.ShowFullDetails || Model.OwnedHeroes
            ? HeroHistory.Owned
            : Player.HeroHistories?.GetValueOrDefault(hero.ConfigHeroId) ?? HeroHistory.Unencountered;

    private bool IsUnknownHero(Profile.Hero hero) => HistoryOf(hero) == HeroHistory.Unencountered;

    /// <summary>Returns whether to count up the gains. Other changes are shown at once.</summary>
    private static bool IsPoweredUp(Profile.Hero previous, Profile.Hero current) =>
        (previous.HeroId, previous.ConfigHeroId, previous.AwakeningLevel, SkinOf(previous))
            == (current.HeroId, current.ConfigHeroId, current.AwakeningLevel, SkinOf(current))
            && (previous.Level, previous.Xp) != (current.Level, current.Xp);

    /// <summary>Returns whether to reveal a new form here. Usually, a celebration above the page has already shown it.</summary>
    private static bool IsEvolvedUnseen(Profile.Hero previous, Profile.Hero current) =>
        previous.HeroId == current.HeroId && previous.ConfigHeroId != current.ConfigHeroId && !ModalManager.Instance.ModalIsActive;

    /// <summary>Heroes without a skin can have different values in that field.</summary>
    private static string? SkinOf(Profile.Hero hero) => hero.HasSkin ? hero.Skin : null;

    private IEnumerator AnimateHeroGains(Profile.Hero previous)
    {
        yield return Wait.Seconds(SecondsBeforeGains);
        // A change of the layout may have replaced the page in the meantime.
        if (CurrentItem.Live() is { } item)
        {
            var hero = Model.CurrentHero!;
            yield return previous.ConfigHeroId == hero.ConfigHeroId ? item.AnimateGains(previous) : item.AnimateEvo(hero);
        }
        (_gains, _former) = (null, null);
    }

    /// <summary>Shows the final state at once.</summary>
    /// <returns>Whether anything was still moving.</returns>
    private bool FinishGainsAnimIfNeeded()
    {
        if (_gains is null) return false;
        _gains.Stop();
        (_gains, _former) = (null, null);
        foreach (var item in CardsScrollRect.ScrollContents.Object.GetAllBelow<HeroDetailsItem>())
            item.FinishGains(Array.Find(Model.Heroes, hero => hero.HeroId == item.Hero.HeroId)!);
        return true;
    }

    private void OnScrollRectWillGotoPage(CardPaginatedScrollRect pager, int page)
    {
        if (page == Model.HeroIndex) return;
        Model.HeroIndex = page;
        FinishGainsAnimIfNeeded();
        UpdateHero(Model.Heroes[page]);
    }

    /// <summary>While a hero's gains are counted, a tap only ends that.</summary>
    private void OnHeroCardPressed(HeroDetailsItem item)
    {
        if (!FinishGainsAnimIfNeeded()) StartRoutine(FlipCard(item));
    }

    private IEnumerator FlipCard(HeroDetailsItem item)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        SkinButton.Object.Active = false;
        yield return item.Flip();
        if (item.IsFlipped) Model.HeroFlipped.Add(item.Hero.HeroId);
        else Model.HeroFlipped.Remove(item.Hero.HeroId);
        ShowSkinButtons(item.Hero);
        Model.LogAnalyticsScreenView(item.IsFlipped ? "_Back" : null);
    }

    private void UpdateHero(Profile.Hero hero)
    {
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title,
            IsUnknownHero(hero) ? "" : LocalizedCardStrings.POWER_FORMAT.Format(hero.Power));
        if (Model.ClearNewHeroes && Player.NewHeroes?.Contains(hero.HeroId) == true)
            StartRoutine(CardUtil.PerformClearNewItems(LootItemType.Hero, [hero.HeroId]));
        UpdateButtonsForHero(hero);
        _playHeroButton.Disabled = IsUnknownHero(hero);
    }

    private void AddPlayHeroButton()
    {
        _playHeroButton = PlayHeroNavButtonTemplate.Make(NavigationBar.RightContainer).Need<DarkenButton>();
        _playHeroButton.Setup(_ => OnPlayAnimatedHeroPressed());
        NavigationBar.RightDecoration.Object.Active = false;
    }

    private void OnPlayAnimatedHeroPressed() => SceneManager.Instance.PushScene(new AnimatedHeroDetailsSceneModel(Model.CurrentHero!));
}
