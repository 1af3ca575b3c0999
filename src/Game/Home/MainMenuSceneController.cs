using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The main menu: a carousel of banners, and below it the configured sections, which appear and disappear with their
/// events.
/// </summary>
public sealed partial class MainMenuSceneController : SceneController<MainMenuSceneModel>
{
    /// <summary>In this tutorial state, only the section with the first heroes is visible.</summary>
    private const string TutorialState = "gacha_1_open";

    private bool _setupComplete;
    private Routine? _refreshing;

    [Set] public required QKScrollRect VerticalScrollRect { get; init; }

    protected override ScrollView MainScrollView => VerticalScrollRect;
    protected override bool ForgetsPositionIfResized => true;

    /// <summary>False in safe mode, where the menu is empty.</summary>
    private static bool HasContent => ConfigManager.Data is not null && ProfileManager.Player is not null;

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    public override IEnumerator SetupAssetDependencies()
    {
        if (!HasContent) yield break;
        SetupCarouselParameters();
        PreloadFirstBanner();
    }

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        if (HasContent) ChooseSections();
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        if (!HasContent) yield break;
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (!RefreshAssetLoader.Done) yield return RefreshAssetLoader.WaitForLoad();
        ChromeManager.Instance.Cards.OptimizeAllPoolsForUI(3, MainPanel!);
        yield return SetupFirstBanner();
        yield return null;
        yield return SetupMainMenuSections(inSteps: true);

        StartRoutine(SetupTutorial());
        yield return null;
        _refreshCarouselCR = StartRoutine(RefreshCarousel());
        yield return _refreshCarouselCR;
        _setupComplete = true;
    }

    public override void OnRefresh(object? param)
    {
        if (_setupComplete && _refreshing is not { Ended: false }) _refreshing = StartRoutine(RefreshAssetsAndLayout());
    }

    public override void ConfigChanged() => OnRefresh(null);

    public override IEnumerator RefreshLayout()
    {
        var place = FindPlace();
        yield return SetupMainMenuSections(inSteps: false);
        Restore(place);
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        AnimateEntrance();
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        if (!_setupComplete) yield break;
        StopCarouselRefreshTask();
        _bannerCarousel.CanAutoScroll = false;
    }

    public override void ControllerDidDisappear() => ChromeManager.Instance.Cards.ResetOptimizeAllPoolsForUI();

    protected override void OnDestroyed()
    {
        ReleaseBanners();
        _eventEnabler.Live()?.Reset();
        base.OnDestroyed();
    }

    /// <summary>Animates the elements in view one after another. The list can be scrolled to its end.</summary>
    private void AnimateEntrance()
    {
        const float Delay = 0.06f;
        var parts = SectionsStartAnchor.Object.Children.Where(part => part.ActiveInTree && part.Rect.Height > 0).Prepend(MainMenuEventBannerAnchor.Object);
        foreach (var (index, part) in parts.Where(IsInView).Index()) BringUp(part, index * Delay);
    }

    private bool IsInView(SceneObject part)
    {
        var (box, view) = (part.Rect.Box, VerticalScrollRect.Rect);
        return InView(box.Bottom) < view.Box.Top && InView(box.Top) > view.Box.Bottom;

        float InView(float edge) => part.Rect.ToSpaceOf(view, new(0, edge, 0)).Y;
    }

    private static void BringUp(SceneObject part, float delay = 0)
    {
        const float Seconds = 0.32f, Small = 0.9f;
        var group = part.GetOrAdd<Group>();
        group.Opacity = 0;
        group.FadeTo(1, Seconds / 2, delay: delay);
        part.Transform.LocalScale = new(Small, Small, 1);
        part.Transform.ScaleTo(1, Seconds, Ease.BackOut, delay: delay);
    }

    /// <summary>Starts tutorials, and asks the questions that belong to the main menu.</summary>
    public override IEnumerator SetupTutorial()
    {
        if (_showTutorialSection) HighlightPacks();
        else ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        yield return base.SetupTutorial();
        UserPromptUtils.Instance.AskInMainMenu();
    }
}
