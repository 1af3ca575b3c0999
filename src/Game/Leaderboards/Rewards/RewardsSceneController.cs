using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A page that lists rewards in sections below banners.</summary>
public abstract class RewardsSceneController<TModel> : SceneController<TModel> where TModel : SceneModel
{
    private const float PrizeDelay = 0.03f, FirstSize = 0.9f;

    private TableSections _table = null!;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of what is out of view.</summary>
    [Set] public required SceneObject EmptyPanel { get; init; }

    protected BannerPools Banners { get; private set; } = null!;
    protected ObjectPool Cells { get; private set; } = null!;

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        ChromeManager.Instance.Cards.OptimizeAllPoolsForUI(ObjectPool.DEFAULT_AUTO_INACTIVE_COUNT, MainPanel!);
        (Banners, Cells, _table) = (new(AssetLoader, EmptyPanel), ObjectPool.Of("leaderboards/reward", EmptyPanel), new(TableRect));
        _table.Reload([.. FindSections()]);
        ScrollToFocus();
        yield return null;
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        foreach (var (index, prize) in TableRect.VisibleRows().SelectMany(static row => row).Index())
        {
            prize.FadeIn(index * PrizeDelay);
            prize.PopUp(index * PrizeDelay, from: FirstSize);
        }
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        _table.Recycle();
        ChromeManager.Instance.Cards.ResetOptimizeAllPoolsForUI();
    }

    protected override void OnDestroyed()
    {
        Cells?.Destroy();
        Banners?.Destroy();
        base.OnDestroyed();
    }

    protected abstract IEnumerable<ITableDataSourceSectionProvider> FindSections();

    /// <summary>Scrolls to what the page was opened for.</summary>
    protected virtual void ScrollToFocus() { }
}
