using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the rewards of a league, with a section for each ribbon.</summary>
public abstract class LeagueRewardsSceneController<TModel> : SceneController<TModel> where TModel : LeagueRewardsSceneModel
{
    private TableSections _table = null!;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of what is out of view.</summary>
    [Set] public required SceneObject EmptyPanel { get; init; }

    protected BannerPools Banners { get; private set; } = null!;
    protected ObjectPool Cells { get; private set; } = null!;

    public override IEnumerator SetupAssetDependencies()
    {
        foreach (var ribbon in Model!.League.AllRibbons) AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[ribbon.BannerAssetId]);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        ChromeManager.Instance.Cards.OptimizeAllPoolsForUI(ObjectPool.DEFAULT_AUTO_INACTIVE_COUNT, MainPanel!);
        (Banners, Cells, _table) = (new(AssetLoader, EmptyPanel), ObjectPool.Of("leaderboards/reward", EmptyPanel), new(TableRect));
        var (sections, focused) = (new List<ITableDataSourceSectionProvider>(), 0);
        foreach (var ribbon in Model!.League.AllRibbons)
        {
            if (ribbon.LeaderboardRibbonId == Model.FocusedRibbonId) focused = sections.Count;
            sections.AddRange(SectionsOf(ribbon));
        }
        _table.Reload(sections, Model.VerticalNormalizedPosition);
        if (focused > 0) TableRect.VerticalNormalizedPosition = TableRect.GetVerticalNormalizedPositionToIndexPath(new(focused, 0),
            TableRect.TableRectScrollPosition.Top);
        yield return null;
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        TableRect.PlayRowEntrance();
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        (Model!.VerticalNormalizedPosition, Model.FocusedRibbonId) = (_table.Position, null);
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

    protected abstract IEnumerable<ITableDataSourceSectionProvider> SectionsOf(ILeaderboardRibbon ribbon);

    /// <summary>The banner is no button here.</summary>
    protected static void SetupBanner(SceneObject heading, ILeaderboardRibbon ribbon)
    {
        heading.Need<LeaderboardRibbonBanner>().Setup(ribbon, isButton: false);
        heading.Need<DarkenButton>().Enabled = false;
    }
}
